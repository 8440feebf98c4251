/*
 * Spreads goods over the shelves of a rack and gives the rack its number in the store. A tap with
 * a pack in hand goes to the pack's PlaceItemsInRack, which comes back to the rack as a
 * TakesPieces, so that TakePiece finds a place for each piece. What may stand here is decided
 * twice: by the rack's lists in CanStockerPlaceItem, and by each shelf in Suits.
 */
#include "game/logistics/barn/StoreRack.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/logistics/barn/RackKeeper.h"
#include "game/logistics/barn/StoreRackShelf.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/progression/tutorial/PlacingLessons.h"
#include "game/ui/Hud.h"

REGISTER(RackItemSaveData)
REGISTER(StoreRack)

static std::vector<Ref<StoreRack>> racks; // those that are enabled

const std::vector<Ref<StoreRack>>& StoreRack::Awake() { return racks; }
void StoreRack::OnEnabled() { racks.push_back(this); }
void StoreRack::OnDisabled() { std::erase(racks, Ref<StoreRack>(this)); }

void StoreRack::OnHoverItems() {
	const Ref<ItemPickandPlace> held = Held();
	// While a restocker fills the rack, this hint is left out and the base class chooses what to
	// show.
	if (held && !isStockerOccupyRack && !CanStockerPlaceItem(held->mainCat, held->SubCatId))
		Hint(itemName, HoverInstructionType::Unknown);
	else
		GoodsRack::OnHoverItems();
}

bool StoreRack::CanStockerPlaceItem(CategoryName category, int subCategoryId) {
	// The lists are matched separately, not in pairs: with two categories and the sub-categories 3
	// and 7, all four combinations pass. An empty list refuses everything.
	return Contains(placableCategories, category) && Contains(placableSubCatIds, subCategoryId);
}

// Empties the player's pack onto any shelf that suits. To choose one, the player taps the shelf instead.
void StoreRack::OnInteract() {
	const Ref<ItemPickandPlace> held = Held();
	const Ref<ISuperStoreItem> pack = held ? held->Find<ISuperStoreItem>() : none;
	if (pack && CanStockerOccupyRack() && CanStockerPlaceItem(held->mainCat, held->SubCatId))
		pack->PlaceItemsInRack(Object(), -1);
	else
		GoodsRack::OnInteract();
}

// ---- setting up and moving

void StoreRack::TakeUp() {
	GoodsRack::TakeUp();
	PlacingLessons::OnTaken(itemsSavingProps->Key());
}

void StoreRack::OnJoin() {
	worksAnywhere = true;
	const Ref<RackKeeper> keeper = Scene()->FindBelow<RackKeeper>();
	// A reference, so the number that the keeper hands out goes straight into the rack's record. A
	// negative number means that the rack has none yet; a rack that has one keeps it and is only
	// registered again.
	int& number = itemsSavingProps->itemUniqueId;
	if (number < 0)
		number = keeper->OnNewRackPlaced(Object());
	else
		keeper->RegisterExistingRack(Object(), number);
}

void StoreRack::OnLeave() { Scene()->FindBelow<RackKeeper>()->OnRackRemoved(RackId()); }

void StoreRack::OnSetDown() { PlacingLessons::OnPlaced(itemsSavingProps->Key()); }

void StoreRack::OnSpawnInitialRack(Ref<SceneObject> placingPoint) {
	itemsSavingProps->itemPosition = placingPoint->Position();
	itemsSavingProps->itemRotation = placingPoint->Rotation();
	// The record is filled in as if the player had set the rack down at this point, so that it can
	// then be restored like a saved one.
	itemsSavingProps->isPlacedRight = true;
	OnSpawnSavedItem(itemsSavingProps->itemPosition);
}

// ---- goods on the shelves

Ref<StoreRackShelf> StoreRack::StoreShelf(int index) const { return Shelf(index).As<StoreRackShelf>(); }

int StoreRack::PlacesFor(const ItemKey& kind) const {
	int places = 0;
	for (int i = 0; i < int(shelves.size()); i++)
		if (const Ref<StoreRackShelf> shelf = StoreShelf(i); shelf->Suits(kind))
			places += shelf->GetAvailableSlotCount();
	return places;
}

// Puts a saved unit back into its place. Older records count the places over the whole rack.
bool StoreRack::SpawnItemToPlace(Shared<RackItemSaveData> record, Ref<SceneObject> unit) {
	// With 6 places to a shelf, the old index 15 becomes shelf 15 / 6 = 2 and place 15 % 6 = 3.
	// The shelf must be worked out first, as the next step overwrites the index. Records that
	// already name a shelf are left alone.
	if (record->containerShelfId < 0 && record->containerShelfIndexPosId >= 0 && totalShelfItemsPlacersCount > 0) {
		record->containerShelfId = record->containerShelfIndexPosId / totalShelfItemsPlacersCount;
		record->containerShelfIndexPosId %= totalShelfItemsPlacersCount;
	}
	const Ref<StoreRackShelf> shelf = StoreShelf(record->containerShelfId);
	return shelf && shelf->SpawnItemOnShelf(record, unit);
}

void StoreRack::OnPickItemFromShelf(int shelfIndex, int placerIndex) { IfThere(StoreShelf(shelfIndex))->OnPickItemFromShelf(placerIndex); }

Ref<SceneObject> StoreRack::TakePiece(Ref<SceneObject> piece) {
	const Ref<ItemPickandPlace> item = piece->FindAbove<ItemPickandPlace>();
	// The first shelf that suits and has room wins, so an empty shelf 0 is chosen even if shelf 1
	// already holds these goods. A full shelf returns none, and the search goes on.
	for (int i = 0; i < int(shelves.size()); i++)
		if (const Ref<StoreRackShelf> shelf = StoreShelf(i); shelf->Suits({item->mainCat, item->SubCatId, item->itemId}))
			if (const Ref<SceneObject> place = shelf->TakePiece(piece))
				return place;
	return none;
}
