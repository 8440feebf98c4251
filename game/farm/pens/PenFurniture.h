#pragma once
#include "game/farm/hub/IFarmContainer.h"
#include "game/player/items/PlacableItem.h"
#include "game/player/items/StockerInterfaces.h"
#include "game/progression/tutorial/PlacingLessons.h"

class AnimalPen;
class FurnitureItemData;
class NavObstacle;
class PenPlacementSlot;
struct ContainerSlotSaveData;
enum class PenSlotType;

// What stands in the slots of a pen: coops, feed tanks and water tanks. While the player carries one, the free slots of its
// kind show, and it can be set down nowhere but there: it leaps into the one that the player looks at.
class PenFurniture : public PlacableItem, public IFarmContainer, public ISellItem {
public:
	Ref<FurnitureItemData> FIELD(itemData);
	Ref<NavObstacle> FIELD(navMeshObstacle);

	Ref<AnimalPen> owningPen;
	Shared<ContainerSlotSaveData> slotData; // the record of its slot; none: it never was in a pen
	Ref<PenPlacementSlot> penSlot;
	bool isPlacingDynamically = false; // carried, though it still belongs to its pen

	virtual PenSlotType GetSlotType() const = 0;
	virtual bool Suits(const AnimalPen&) const { return true; } // else its slots aren't offered
	bool IsPlacedRight() const;

	void OnPickItem() override;
	void ThrowPickedObjects() override; // back to its slot, if it has one
	std::optional<Pose> FindHolder(const std::vector<PlacementRayHitData>&) override; // a free slot of its kind
	bool NeedsHolder() const override { return true; }
	void OnPlaceItemDynamically() override;
	void OnSellItem() override;
	void SellItem() override; // unless an animal or an egg is in it

	void OnNewSpawnItem() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;
	virtual void OnSpawnSavedItem(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record, Ref<PenPlacementSlot> slot); // its pen finds it again
	void AssignToPen(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record);

protected:
	virtual const char* PlacingLesson() const { return PlacingLessons::firstOrder; } // in which it is placed
	virtual bool MayPickUp() { return true; }                                 // tells the player why not, as the next one does
	virtual bool MayMoveTo(Ref<AnimalPen>) { return true; }
	void OfferToPick(); // under the crosshair
	void OfferToTool(); // which the player holds: the sell machine sells it
	void TapWithTool();

private:
	void EndCarrying();
	bool GoInto(Ref<PenPlacementSlot> slot);

	Ref<PenPlacementSlot> aimedSlot;
};
