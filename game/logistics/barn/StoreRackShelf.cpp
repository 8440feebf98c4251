/*
 * Keeps a shelf to one kind of goods and writes down where each unit stands. New units come in
 * through TakePiece and AddItemToShelf, saved ones through SpawnItemOnShelf; both ways end in
 * Hold, which occupies the place and sets the shelf's kind, name and price. OnEmptied clears these
 * three, and the shelf is open to other goods again. Hints and taps both ask RefusalReason, so
 * they agree on what is allowed.
 */
#include "game/logistics/barn/StoreRackShelf.h"

#include "engine/core/Register.h"
#include "engine/physics/RigidBody.h"
#include "engine/ui/Widgets.h"
#include "game/business/furniture/Places.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/logistics/barn/RackKeeper.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/logistics/boxes/Box.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/Hud.h"

REGISTER(StoreRackShelf)

static constexpr float shelfPriceShare = 0.8f;

Ref<StoreRack> StoreRackShelf::Rack() const { return containingRack.As<StoreRack>(); }

bool StoreRackShelf::Suits(const ItemKey& kind) const {
	const PlaceableItemIdInShelf& held = shelfPlaceableItemIds;
	// A negative sub-category marks the empty shelf, which takes any kind. Otherwise all three ids
	// must match: a shelf that holds {2, 5, 1} refuses {2, 5, 3}.
	return held.shelfSubCatId < 0 || (held.shelfCategorieId == int(kind.category) && held.shelfSubCatId == kind.subCategory && held.shelfItemId == kind.item);
}

// ---- hints and taps

void StoreRackShelf::OnHoverItems() {
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	if (containingRack->isStockerOccupyRack) {
		Warn("Stocker is placing Items in rack");
	} else if (!held || !containingRack->IsStanding() || !Rack()->CanStockerPlaceItem(held->mainCat, held->SubCatId)) {
		// With empty hands, or with goods that no shelf of this rack takes, the hint is about the
		// whole rack, not about the shelf.
		containingRack->OnHoverItems();
	} else if (const std::string reason = RefusalReason(held->Object()); !reason.empty()) {
		Warn(reason);
	} else {
		Warn(shelfItemName.empty() ? "Tap to Place Items In Shelf" : Format("Tap to Place {0} In Shelf", shelfItemName));
		OfferAction(InteractType::Place);
	}
}

std::string StoreRackShelf::RefusalReason(Ref<SceneObject> unit) const {
	const Ref<ItemPickandPlace> item = unit->Find<ItemPickandPlace>();
	// Box needs a test of its own: it is an ItemPickandPlace too and carries the category of its
	// contents, so it would pass the others.
	if (!item || unit->Find<Box>() || !containingRack->IsStanding() || !Rack()->CanStockerPlaceItem(item->mainCat, item->SubCatId))
		return "Can Not Place Item In This Rack";
	if (!Suits({item->mainCat, item->SubCatId, item->itemId}))
		return shelfItemName.empty() ? "Can Not Place Item In This Shelf!" : Format("Can Only Place {0} In This Shelf!", shelfItemName);
	// A negative index means that no place is free. This test comes last, so a full shelf of other
	// goods is reported as the wrong shelf, not as full.
	return GetEmptyPlacerPointIndex() < 0 ? "This Shelf Is Full" : "";
}

void StoreRackShelf::OnInteract() {
	const Ref<SceneObject> held = GameController::instance->currentPicketItem;
	if (containingRack->isStockerOccupyRack) {
		Say("Stocker Is Placing Items In This Rack");
	} else if (!held) {
		containingRack->OnInteract();
	} else if (const std::string reason = RefusalReason(held); !reason.empty()) {
		Say(reason);
	} else if (const Ref<ISuperStoreItem> pack = held->Find<ISuperStoreItem>()) {
		// Passes its own index, so the pack is emptied onto this shelf alone, whereas a tap on the
		// rack passes -1.
		pack->PlaceItemsInRack(containingRack->Object(), shelfIndex);
	} else if (const Ref<IRackItem> unit = held->Find<IRackItem>(); unit && unit->CanPlaceInRack()) {
		// TakePiece books the place and returns the point to glide to. It can't return none here,
		// as RefusalReason has just found a free place.
		GlideInto(held, TakePiece(held), 0.5f);
		SoundController::instance->OnPlayInteractionSound(SoundController::instance->itemPlaceSound);
	}
}

// ---- filling and emptying

Ref<SceneObject> StoreRackShelf::TakePiece(Ref<SceneObject> piece) {
	const int place = GetEmptyPlacerPointIndex();
	if (place < 0)
		return none;
	const Ref<ItemPickandPlace> item = piece->FindAbove<ItemPickandPlace>(); // the piece itself, or the pack from which it comes
	// The place is taken before the piece arrives, so that the next piece gets another one while
	// this one is still on its way.
	AddItemToShelf(place, piece, GameManager::instance->GetItem(item->mainCat, item->SubCatId, item->itemId));
	return GetShelfItemPlacerPoint(place);
}

void StoreRackShelf::AddItemToShelf(int place, Ref<SceneObject> unit, Ref<ItemDatabase> item) {
	const Ref<IRackItem> rackItem = unit->Find<IRackItem>();
	// A unit with a record of its own keeps it, and with it its uniqueId; a plain piece from a
	// pack gets a fresh one, whose uniqueId is -1.
	const Shared<RackItemSaveData> record = rackItem ? rackItem->GetRackItemSaveData() : New<RackItemSaveData>();
	record->catId = int(item->mainCatID);
	record->subCatId = item->subCatId;
	record->itemId = item->itemID;
	record->itemLocationType = int(ItemLocationType::InRack);
	record->containerId = containingRack->RackId();
	record->containerShelfId = shelfIndex;
	record->containerShelfIndexPosId = place;
	// An item with a selling price of 50 stands here for 50 * 0.8 = 40.
	record->sellingPrice = item->itemSellingPrice * shelfPriceShare;
	Hold(place, record, unit);
	// Only units without a number are announced, so one that is put back on a shelf isn't
	// registered twice. The keeper gets the record with rack, shelf and place already filled in.
	if (record->uniqueId == -1)
		Scene()->FindBelow<RackKeeper>()->OnNewRackItem(unit, record);
}

bool StoreRackShelf::SpawnItemOnShelf(Shared<RackItemSaveData> record, Ref<SceneObject> unit) {
	const int place = record->containerShelfIndexPosId;
	// HasPlace must come first: a saved index can be -1 or lie beyond this shelf, and would then
	// reach outside shelfItemPlacers.
	if (!HasPlace(place) || shelfItemPlacers[std::size_t(place)].isOccupied)
		return false;
	PutInto(unit, GetShelfItemPlacerPoint(place));
	Hold(place, record, unit);
	return true;
}

void StoreRackShelf::Hold(int place, Shared<RackItemSaveData> record, Ref<SceneObject> unit) {
	// Physics must not move a unit on a shelf: it neither falls nor is pushed. As triggers, its
	// colliders don't push its neighbours away either.
	if (const Ref<RigidBody> body = unit->Find<RigidBody>()) {
		body->isKinematic = true;
		body->hasGravity = false;
	}
	for (const Ref<Collider>& collider : unit->FindAll<Collider>()) {
		collider->Enable();
		collider->isTrigger = true;
	}
	Occupy(place, unit);
	shelfPlaceableItemIds = {record->catId, record->subCatId, record->itemId};
	const Ref<ItemDatabase> item = GameManager::instance->GetItem(CategoryName(record->catId), record->subCatId, record->itemId);
	// For an item that the catalogue doesn't know, the name stays empty, and the hints use their
	// general wording.
	shelfItemName = item ? item->itemName : "";
	ShowPrice(record->sellingPrice);
}

void StoreRackShelf::OnEmptied() {
	// The defaults include the sub-category -1, which Suits reads as an empty shelf.
	shelfPlaceableItemIds = {};
	shelfItemName = "";
	ShowPrice(0);
}
