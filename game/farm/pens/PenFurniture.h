#pragma once
#include "game/farm/hub/IFarmContainer.h"
#include "game/player/items/PlacableItem.h"

class AnimalPen;
class FurnitureItemData;
class NavObstacle;
class PenPlacementSlot;
struct ContainerSlotSaveData;
enum class PenSlotType;

// What stands in the slots of a pen: coops, feed tanks and water tanks. While the player carries one, the free slots of its
// kind show, and it can be set down nowhere in a pen but there.
class PenFurniture : public PlacableItem, public IFarmContainer {
public:
	Ref<FurnitureItemData> FIELD(itemData);
	Ref<NavObstacle> FIELD(navMeshObstacle);

	Ref<AnimalPen> owningPen;
	Shared<ContainerSlotSaveData> slotData; // the record of its slot; none: it never was in a pen
	Ref<PenPlacementSlot> penSlot;
	bool isPlacingDynamically = false;
	bool isClicked = false; // for a second after a tap

	void OnPickItem() override;
	void ThrowPickedObjects() override;
	void OnPlaceItemDynamically() override;
	void OnSellItem() override;
	void SellItem();
	void TurnOffOutline() override;

	void OnNewSpawnItem() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;
	virtual void OnSpawnSavedItem(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record, Ref<PenPlacementSlot> slot); // back in its slot
	void AssignToPen(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record);

	virtual PenSlotType GetSlotType() const = 0;

protected:
	virtual const char* PlacingLesson() const { return "Farm_ItemPlace"; } // the area of the tutorial in which it is placed
	virtual bool MayPickUp() { return true; }                             // tells the player why not, as the next one does
	virtual bool MayMoveTo(Ref<AnimalPen>) { return true; }
	bool IsTappedAgain(); // within a second

private:
	void ReleaseClick() { isClicked = false; }
};
