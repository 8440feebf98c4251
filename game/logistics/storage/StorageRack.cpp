/*
 * Lets boxes be stored on racks and keeps the saved data in step with what stands there. A tap on
 * a shelf ends in RackShelf::Put, which moves the box, tells it its place, marks the place as
 * taken and reports the record to StorageRoomManager. Loading goes the same way through
 * StorageRack::PutBack, which turns the saved number back into a shelf and a place. Racks enrol
 * with the manager when they join and strike themselves off when they leave, so the manager must
 * exist first.
 */
#include "game/logistics/storage/StorageRack.h"

#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "game/logistics/boxes/Box.h"
#include "game/logistics/storage/StorageRoomManager.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/tools/HeldTool.h"
#include "game/shell/SoundController.h"
#include "game/ui/Hud.h"

REGISTER(StorageRack)
REGISTER(RackShelf)

static constexpr float glideSeconds = 0.3f;

void StorageRack::OnJoin() { StorageRoomManager::instance->OnNewRackPlaced(this); }
void StorageRack::OnLeave() { std::erase(StorageRoomManager::instance->storageRacks, Ref<StorageRack>(this)); }
void StorageRack::Release(int shelf, Ref<SceneObject> box) { IfThere(Shelf(shelf).As<RackShelf>())->Release(box); }

// Puts a saved box back into its place. Its record counts the places over all shelves.
bool StorageRack::PutBack(Ref<Box> box) {
	// Undoes the sum made in RackShelf::Put. With two shelves of 4 places, number 5 doesn't fit
	// the first, becomes 5 - 4 = 1, and means place 1 of the second. If the right place is taken,
	// the subtraction makes the number negative, so no later shelf accepts it and the result is
	// false.
	int place = box->itemsSavingProps->placedAreaId;
	for (const Ref<GoodsShelf>& shelf : shelves) {
		if (place >= 0 && place < shelf->GetTotalSlots() && !shelf->GetItemInPlace(place)) {
			shelf.As<RackShelf>()->Put(box, place);
			return true;
		}
		place -= shelf->GetTotalSlots();
	}
	return false;
}

// ---- hints and taps

void StorageRack::OnHoverItems() {
	GoodsRack::OnHoverItems();
	// While a stocker has the rack, only the base class's hints are shown.
	if (isStockerOccupyRack)
		return;
	if (GameController::instance->AreHandsFree())
		Hint("Tap to Reposition Rack");
	else if (IsToolHeld(sellTool))
		Hint(placedItemsCount == 0 ? "Tap to Sell Rack!" : "");
	else if (Held<Box>() && IsStanding()) {
		Warn("Tap to Place Box In Rack");
		OfferOutline(Object());
	} else
		Hint(itemName, HoverInstructionType::Unknown);
}

void StorageRack::OnInteract() { GameController::instance->AreHandsFree() ? OnPickItem() : GoodsRack::OnInteract(); }

// ---- its shelves

int RackShelf::InitializeShelf(int index, Ref<GoodsRack> rack) {
	// Places are added in the order of the container's children. Saved records hold place numbers,
	// so another order or number of children would send saved boxes elsewhere.
	GoodsShelf::InitializeShelf(index, rack);
	for (const Ref<SceneObject>& place : placersContainer->Children())
		shelfItemPlacers.push_back({place, none});
	return GetTotalSlots();
}

void RackShelf::OnHoverItems() {
	containingRack->OnHoverItems();
	if (ItemPickandPlace::Held<Box>())
		OfferAction(InteractType::Place);
}

std::string RackShelf::RefusalReason() const {
	if (!ItemPickandPlace::Held<Box>())
		return "Can Not Place This Item In Rack";
	if (!containingRack->IsStanding())
		return "Can Not Place Item In This Rack";
	// The whole rack is checked before this shelf, so the player hears that a shelf is full only
	// when another shelf may still have room.
	if (containingRack->GetRemainingPlaceCount() == 0)
		return "Can Not Place More Items In This Rack";
	return GetEmptyPlacerPointIndex() < 0 ? "This Shelf Is Full" : "";
}

void RackShelf::OnInteract() {
	// With empty hands a tap on a shelf counts as a tap on the rack, which picks up the rack.
	if (!ItemPickandPlace::Held()) {
		containingRack->OnInteract();
	} else if (const std::string reason = RefusalReason(); !reason.empty()) {
		Say(reason);
	} else {
		Put(ItemPickandPlace::Held<Box>(), GetEmptyPlacerPointIndex());
		SoundController::instance->PlayInGameSound(SoundController::instance->itemPlaceSound);
	}
}

// Puts the box on the shelf, and moves its record from the purchased items to those of the storage room.
void RackShelf::Put(Ref<Box> box, int place) {
	const Ref<SceneObject> point = GetShelfItemPlacerPoint(place);
	box->GlideTo(point, glideSeconds);
	box->OnPlaceInRack(containingRack->RackId(), shelfIndex, point);
	for (const Ref<Collider>& collider : box->Object()->FindAll<Collider>())
		collider->isTrigger = true; // passable, so that it pushes nobody when the rack is moved
	// A reference into the shared record: the saved number is the place on this shelf plus all
	// places on the shelves below it. Place 1 on shelf 2, above two shelves of 4, is saved as 1 +
	// 4 + 4 = 9.
	int& savedPlace = box->itemsSavingProps->placedAreaId;
	savedPlace = place;
	for (int below = 0; below < shelfIndex; below++)
		savedPlace += containingRack->Shelf(below)->GetTotalSlots();
	Occupy(place, box->Object());
	StorageRoomManager::instance->AddRackPlacedItem(box->itemsSavingProps);
}

void RackShelf::Release(Ref<SceneObject> box) {
	// Goes by the object and not by a place number; a box that isn't on this shelf changes
	// nothing.
	for (int place = 0; place < GetTotalSlots(); place++)
		if (GetItemInPlace(place) == box)
			Free(place);
}
