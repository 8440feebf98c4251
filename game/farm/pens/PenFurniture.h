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

// Furniture for the slots of a pen: coops, feed tanks and water tanks. While the player carries one, the free slots of its
// kind are marked. It can only be set down in these, and snaps into the one at which the player looks.
class PenFurniture : public PlacableItem, public IFarmContainer, public ISellItem {
public:
	Ref<FurnitureItemData> FIELD(itemData);
	Ref<NavObstacle> FIELD(navMeshObstacle);

	Ref<AnimalPen> owningPen;
	Shared<ContainerSlotSaveData> slotData; // record of the thing's slot; none: it has never stood in a pen
	Ref<PenPlacementSlot> penSlot;
	bool isPlacingDynamically = false; // true from picking the thing up until it is set down or thrown

	virtual PenSlotType GetSlotType() const = 0;
	virtual bool Suits(const AnimalPen&) const { return true; } // false: the slots of this pen aren't offered

	void OnPickItem() override;
	void ThrowPickedObjects() override; // puts the thing back into its slot, if it has one
	std::optional<Pose> FindHolder(const std::vector<PlacementRayHitData>&) override; // returns the free slot at which the player looks
	bool NeedsHolder() const override { return true; }
	void OnPlaceItemDynamically() override;
	void OnSellItem() override;
	void SellItem() override; // refuses while the thing is in use, such as a coop with eggs

	void OnNewSpawnItem() override;
	void OnSpawnSavedItem(Vec3 defaultPosition) override;
	virtual void OnSpawnSavedItem(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record, Ref<PenPlacementSlot> slot); // called by the pen
	void AssignToPen(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record);

protected:
	virtual const char* PlacingLesson() const { return PlacingLessons::firstOrder; } // returns the lesson in which the player places the thing
	virtual bool MayPickUp() { return true; }                                 // this and MayMoveTo() tell the player why they refuse
	virtual bool MayMoveTo(Ref<AnimalPen>) { return true; }
	void OfferToPick(); // call it when the player looks at the thing with free hands
	void OfferToTool(); // call it when the player looks at the thing with a tool in hand
	void TapWithTool();

private:
	void EndCarrying();
	bool GoInto(Ref<PenPlacementSlot> slot);

	Ref<PenPlacementSlot> aimedSlot;
};
