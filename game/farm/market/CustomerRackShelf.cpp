/*
 * Keeps one kind of goods on a shelf, each item on its own place, and keeps the market's records
 * in step. The player's item is checked by RefusalReason and then goes to PlaceItem, the same
 * entry that workers use. PlaceItem builds the record, takes the item in, moves it to its point
 * and hands the record to the market; PutBack uses the same intake for a saved item but adds no
 * record. The shelf's kind, name and price follow the latest item taken in, and are reset when the
 * shelf is emptied.
 */
#include "game/farm/market/CustomerRackShelf.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/ui/Widgets.h"
#include "game/business/furniture/Places.h"
#include "game/catalogue/ItemTypes.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/market/ICustomerRackItem.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(CustomerRackShelf)

static constexpr float glideSeconds = 0.5f;

Ref<CustomerRack> CustomerRackShelf::Rack() const { return containingRack.As<CustomerRack>(); }

// ---- hints and taps

void CustomerRackShelf::OnHoverItems() {
	const Ref<GameController> game = GameController::instance;
	std::string prompt;
	// With an empty hand the rack shows its own hints, such as those for moving it.
	if (!game->currentPicketItem) {
		containingRack->OnHoverItems();
		return;
	}
	if (containingRack->isStockerOccupyRack)
		prompt = "Worker is using this rack";
	else if (!containingRack->IsStanding())
		prompt = "Place Rack Properly First";
	else if (prompt = WhyFull(); prompt.empty())
		prompt = shelfItemName.empty() ? "Tap to Place Items In Shelf" : Format("Tap to Place {0} In Shelf", shelfItemName);
	Warn(prompt);
	// Offered even with a warning, so that a tap can tell the reason.
	OfferAction(InteractType::Place);
}

void CustomerRackShelf::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	// Tested before the hand, so a reserved rack can be neither filled nor picked up by the
	// player.
	if (containingRack->isStockerOccupyRack)
		Say("Worker is using this rack");
	else if (game->currentPicketItem)
		OnPlayerPlaceItemInShelf();
	else
		containingRack->OnInteract();
}

// ---- filling the shelf

// Returns why no place is free, or "". What a customer has taken keeps its place until it is paid for.
std::string CustomerRackShelf::WhyFull() const {
	if (GetEmptyPlacerPointIndex() >= 0)
		return "";
	for (int place = 0; place < GetTotalSlots(); place++)
		if (!GetItemInPlace(place)->IsBelow(*Object()))
			return "Free As Soon As The Customer Has Paid";
	return "This Shelf Is Full";
}

// The first obstacle in this order is the one that the player reads. The goods test must come
// before the tests that read the item's type, and the match test comes last because it reads it
// too.
std::string CustomerRackShelf::RefusalReason(Ref<SceneObject> item) const {
	const Ref<ICustomerRackItem> goods = item->Find<ICustomerRackItem>();
	if (!containingRack->IsStanding())
		return "Rack must be placed properly first";
	if (const std::string reason = WhyFull(); !reason.empty())
		return reason;
	if (!goods)
		return "This item cannot be placed in customer rack";
	if (!Rack()->CanRackAcceptItemType(goods->GetCustomerItemType()))
		return "This rack does not accept " + goods->GetDisplayName();
	// The rack's special rule, such as a full egg crate, comes after the general test of its
	// accepted kinds.
	if (const std::string reason = Rack()->CanAcceptItem(item); !reason.empty())
		return reason;
	return DoesItemMatchShelf(item) ? "" : Format("Can Only Place {0} In This Shelf!", shelfItemName);
}

void CustomerRackShelf::OnPlayerPlaceItemInShelf() {
	const Ref<SceneObject> item = GameController::instance->currentPicketItem;
	if (const std::string reason = RefusalReason(item); !reason.empty()) {
		Say(reason);
		return;
	}
	PlaceItem(item, glideSeconds);
	SoundController::instance->OnPlayInteractionSound(SoundController::instance->itemPlaceSound);
}

// Returns whether the item matches the goods on the shelf. On an empty shelf, any item does.
bool CustomerRackShelf::DoesItemMatchShelf(Ref<SceneObject> item) const {
	// A negative type marks an empty shelf, so there are no goods to compare with.
	if (currentShelfItemType < 0)
		return true;
	const int type = int(item->Find<ICustomerRackItem>()->GetCustomerItemType());
	// Farm-made goods have no catalogue ids, so the type alone decides: 1001 doesn't join a shelf
	// of 1000.
	if (type >= CustomerItemData::firstCrafted)
		return type == currentShelfItemType;
	const Ref<ItemPickandPlace> bought = item->Find<ItemPickandPlace>();
	// Bought goods must agree in all three catalogue ids. With ids 2, 0, 5 on the shelf, an item
	// with 2, 0, 6 is refused even if both have the same customer type.
	return !bought || (int(bought->mainCat) == currentCatId && bought->SubCatId == currentSubCatId && bought->itemId == currentItemId);
}

Shared<CustomerItemData> CustomerRackShelf::CreateSaveData(Ref<SceneObject> item) const {
	const Ref<ICustomerRackItem> goods = item->Find<ICustomerRackItem>();
	const Shared<CustomerItemData> record = New<CustomerItemData>();
	record->rackId = containingRack->RackId();
	record->rackShelfId = shelfIndex;
	record->itemType = int(goods->GetCustomerItemType());
	record->itemUniqueId = goods->GetItemUniqueId();
	record->sellingPrice = goods->GetSellingPrice();
	// The catalogue ids stay at -1 for farm-made goods, and no fill size is copied.
	if (record->IsCraftedItem())
		return record;
	if (const Ref<ItemPickandPlace> bought = item->Find<ItemPickandPlace>()) {
		record->catId = int(bought->mainCat);
		record->subCatId = bought->SubCatId;
		record->itemId = bought->itemId;
	}
	const Ref<IRackItem> unit = item->Find<IRackItem>();
	if (const Shared<RackItemSaveData> unitRecord = unit ? unit->GetRackItemSaveData() : none) {
		record->fillSize = unitRecord->fillSize;
		// A price below 1 counts as not set: 0 gives way to the unit's own price, while 1.5 is
		// kept.
		if (record->sellingPrice < 1)
			record->sellingPrice = unitRecord->sellingPrice;
	}
	return record;
}

// Puts the item on the first free place. From then on, the market saves it, and no longer the farm.
void CustomerRackShelf::PlaceItem(Ref<SceneObject> item, float seconds) {
	const int place = GetEmptyPlacerPointIndex();
	// With no free place nothing changes and nobody is told, so callers check for room beforehand.
	if (place < 0)
		return;
	const Shared<CustomerItemData> record = CreateSaveData(item);
	// The place is part of the address by which the market finds the item again, so it must be set
	// before the record is handed over.
	record->rackShelfPlaceId = place;
	TakeIn(record, item, place);
	GlideInto(item, GetShelfItemPlacerPoint(place), seconds);
	FarmCustomerDataManager::instance->AddItemToCustomerRack(record);

	const Ref<IRackItem> unit = record->IsBoughtItem() ? item->Find<IRackItem>() : none;
	if (const Shared<RackItemSaveData> unitRecord = unit ? unit->GetRackItemSaveData() : none) {
		// The location is changed before the farm drops the record, since other holders of this
		// record may still read it.
		unitRecord->itemLocationType = int(ItemLocationType::InCustomerRack);
		if (unit->GetFarmContainerType() != FarmContainerType::None)
			FarmManager::instance->RemoveRackItem(unitRecord, unit->GetFarmContainerType());
	}
}

void CustomerRackShelf::PutBack(Shared<CustomerItemData> record, Ref<SceneObject> item, int place) {
	TakeIn(record, item, place);
	Return(place);
}

void CustomerRackShelf::Return(int place) {
	const Ref<SceneObject> item = GetItemInPlace(place);
	// A glide that is still running would pull the item away from its place again.
	StopTweens(item);
	PutInto(item, GetShelfItemPlacerPoint(place));
	KeepStill(item);
	// A customer's item is hidden after it reaches the basket, so it must be made visible again
	// here.
	item->Find<ICustomerRackItem>()->ShowItemVisually();
}

void CustomerRackShelf::TakeIn(Shared<CustomerItemData> record, Ref<SceneObject> item, int place) {
	KeepStill(item); // the player can no longer take the item
	// Occupying the place right away, and not when the glide ends, keeps a second item from
	// getting the same place meanwhile.
	Occupy(place, item);
	UpdateShelfTracking(*record, item->Find<ICustomerRackItem>()->GetDisplayName());
}

// ---- emptying the shelf

void CustomerRackShelf::OnEmptied() {
	CustomerItemData nothing;
	// A new record has type 0, which would pass for a kind of goods. The catalogue ids are -1 by
	// default.
	nothing.itemType = -1;
	UpdateShelfTracking(nothing, "");
}

// ---- the display

void CustomerRackShelf::UpdateShelfTracking(const CustomerItemData& record, const std::string& name) {
	currentShelfItemType = record.itemType;
	currentCatId = record.catId;
	currentSubCatId = record.subCatId;
	currentItemId = record.itemId;
	shelfItemName = name;
	// The label shows one price for the whole shelf, that of the latest item, and 0 when it is
	// empty.
	ShowPrice(currentShelfItemType < 0 ? 0 : record.sellingPrice);
}
