/*
 * Keeps the market's goods in step between the saved list of placed items, the list of those still
 * free, and the objects on the racks. Loading respawns each saved item on its shelf and offers it
 * to customers. An item leaves the free list when a wish reserves it; after that it comes back
 * through ReleaseWishlist or is sold through RemoveItemsFromStore. The hint for the player is
 * worked out afresh from the free list, the racks and the unlocked counters.
 */
#include "game/farm/market/FarmCustomerDataManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/catalogue/ItemTypes.h"
#include "game/farm/checkout/FarmCounter.h"
#include "game/farm/checkout/FarmCounterManager.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/market/CustomerRackShelf.h"
#include "game/farm/market/ICustomerRackItem.h"
#include "game/farm/milk/CraftedItemManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(FarmCustomerDataManager)

// ---- loading and saving

Routine FarmCustomerDataManager::InitializeData() {
	// The saved record has to come first: the stock and the respawning below both work from its
	// list of placed items.
	customersRelatedSaveData = Saved<CustomerSaveableData>("_CustomerData", this);
	Await(NextFrame());
	stock.Restore(customersRelatedSaveData->placedItems);
	Await(RestoreEach(customersRelatedSaveData->placedItems, {this, &FarmCustomerDataManager::SpawnSavedItemInRack}));
	if (const Ref<FarmCounterManager> counters = FarmCounterManager::instance)
		Await(counters->InitializeFarmCounterManager());
}

static Ref<ItemDatabase> EntryOf(const CustomerItemData& item) {
	return GameManager::instance->GetItem(CategoryName(item.catId), item.subCatId, item.itemId);
}

// Finds the object to copy for an item. Crafted goods are looked up by type alone. Bought goods go
// through the catalogue, where the unit is preferred and the entry's own prefab is the fallback.
// None means that the product can't be built.
static Ref<SceneObject> TemplateOf(const CustomerItemData& item) {
	if (item.IsCraftedItem()) {
		const Ref<CraftedItemManager> crafted = CraftedItemManager::instance;
		return crafted ? crafted->GetPrefabByCustomerItemType(CustomerItemType(item.itemType)) : none;
	}
	const Ref<ItemDatabase> entry = EntryOf(item);
	if (!entry)
		return none;
	const Ref<SceneObject> unit = UnitOf(entry);
	return unit ? unit : entry->itemPrefab;
}

// Fills the crate's own record, which isn't saved while the crate stands in the market.
void FarmCustomerDataManager::RestoreItemData(Ref<SceneObject> object, const CustomerItemData& item) {
	const Ref<EggCrate> crate = object->Find<EggCrate>();
	// Goods that aren't egg crates have no such record to fill and leave here.
	if (!crate)
		return;
	RackItemSaveData& record = *crate->rackItemSaveData;
	record.uniqueId = item.itemUniqueId;
	record.catId = item.catId;
	record.subCatId = item.subCatId;
	record.itemId = item.itemId;
	record.fillSize = item.fillSize;
	record.sellingPrice = item.sellingPrice;
	record.containerId = item.rackId;
	record.containerShelfId = item.rackShelfId;
	record.containerShelfIndexPosId = item.rackShelfPlaceId;
	record.itemLocationType = int(ItemLocationType::InCustomerRack);
}

// Puts an item back on its shelf. If the place or the product no longer exists, the record stays in the save, but no customer can wish for it.
void FarmCustomerDataManager::SpawnSavedItemInRack(Shared<CustomerItemData> item) {
	const Ref<CustomerRack> rack = GetRack(item->rackId);
	const Ref<CustomerRackShelf> shelf = rack ? rack->CustomerShelf(item->rackShelfId) : none;
	const Ref<SceneObject> original = TemplateOf(*item);
	// All these checks come before Spawn, so a failed one leaves no stray object behind. An
	// occupied place fails too; otherwise two records for one place would put one object inside
	// another.
	if (!shelf || !shelf->GetShelfItemPlacerPoint(item->rackShelfPlaceId) || shelf->GetItemInPlace(item->rackShelfPlaceId) || !original) {
		LogWarning("Nothing stands on rack {0}, shelf {1}, place {2}", item->rackId, item->rackShelfId, item->rackShelfPlaceId);
		return;
	}
	const Ref<SceneObject> object = Spawn(original);
	object->Activate();
	if (const Ref<ItemPickandPlace> bought = object->Find<ItemPickandPlace>(); bought && item->IsBoughtItem())
		bought->BecomeItem(*EntryOf(*item));
	RestoreItemData(object, *item);
	const Ref<ICustomerRackItem> goods = object->Find<ICustomerRackItem>();
	// Registers the saved number and not the object's own: a crafted item spawned here has no
	// record, so its GetItemUniqueId gives -1.
	FarmManager::instance->RegisterExistingContainer(goods->GetContainerType(), object, item->itemUniqueId);
	shelf->PutBack(item, object, item->rackShelfPlaceId);
	stock.Offer(item);
}

// ---- goods: stocking, reserving for customers, selling

void FarmCustomerDataManager::AddItemToCustomerRack(Shared<CustomerItemData> item) {
	stock.Add(item);
	// True only refreshes the hint for a player who is in the market; elsewhere the call returns
	// at once.
	UpdateGameProgressBar(true);
}

// Crafted goods match by type alone; bought goods need the same three catalogue numbers as well.
static bool IsSameProduct(const CustomerItemData& a, const CustomerItemData& b) {
	return a.itemType == b.itemType && (a.IsCraftedItem() || (a.catId == b.catId && a.subCatId == b.subCatId && a.itemId == b.itemId));
}

std::vector<std::vector<Shared<CustomerItemData>>> FarmCustomerDataManager::GroupItemsByType() const {
	std::vector<std::vector<Shared<CustomerItemData>>> groups;
	for (const Shared<CustomerItemData>& item : stock.free) {
		// Comparing with the first item of a group is enough, since the others joined by matching
		// it. A group is created with one item in it, so other[0] exists. Two equal crates and a
		// bottle give two groups, of two and one.
		const auto group = std::find_if(groups.begin(), groups.end(), [&](const auto& other) { return IsSameProduct(*other[0], *item); });
		if (group == groups.end())
			groups.push_back({item});
		else
			group->push_back(item);
	}
	return groups;
}

// Reserves and returns one free item. Each kind is equally likely, however many there are of it.
std::vector<Shared<CustomerItemData>> FarmCustomerDataManager::GenerateCustomerWishlist() {
	const auto groups = GroupItemsByType();
	if (groups.empty())
		return {};
	// Draws the group first and then the item. With nine equal crates and one bottle free, the
	// bottle is chosen half the time; a draw from the plain list would choose it one time in ten.
	const Shared<CustomerItemData> wish = AnyOf(AnyOf(groups));
	// Leaving the free list is the whole reservation. The item keeps its place on the shelf, but
	// no later call can draw it.
	std::erase(stock.free, wish);
	return {wish};
}

// Called when a customer leaves without paying. Puts the wished items back on their shelves, for others to buy.
void FarmCustomerDataManager::ReleaseWishlist(const std::vector<Shared<CustomerItemData>>& wishes) {
	for (const Shared<CustomerItemData>& wish : wishes) {
		const Ref<CustomerRack> rack = GetRack(wish->rackId);
		// A wish whose object is gone isn't offered again, or the next customer would walk to an
		// empty place.
		if (!rack || !rack->GetItemInShelf(wish->rackShelfId, wish->rackShelfPlaceId))
			continue;
		rack->CustomerShelf(wish->rackShelfId)->Return(wish->rackShelfPlaceId);
		stock.free.push_back(wish);
	}
}

// Takes the sold items off their shelves and then out of the stock. A rack that no longer exists
// is skipped, but its items are still sold. The hint comes last because it depends on what the
// sale leaves.
void FarmCustomerDataManager::RemoveItemsFromStore(const std::vector<Shared<CustomerItemData>>& sold) {
	for (const Shared<CustomerItemData>& item : sold)
		IfThere(GetRack(item->rackId))->RemoveItemFromRack(item->rackShelfId, item->rackShelfPlaceId);
	stock.Sell(sold);
	if (stock.IsSoldOut())
		Say("Customer Rack Items Finished. Restock to get customers!");
	UpdateGameProgressBar(true);
}

void FarmCustomerDataManager::OnCustomerServeAtCounter() {
	customersRelatedSaveData->customerServedCountAtCounter++;
	Report(Format("CusSrvd_{0}", customersRelatedSaveData->customerServedCountAtCounter));
}

// ---- what the market lacks

void FarmCustomerDataManager::UpdateAroundCustomerMarket(bool isInside) {
	// Has to be set before the call, which returns early while the flag is false and would show
	// nothing to a player who has just come in.
	isPlayerAtCustomerMarket = isInside;
	UpdateGameProgressBar(isInside);
}

// Shows only the first thing that is missing, in the order counter, rack, goods: with a counter
// but neither rack nor goods, it asks for the rack. False takes the bar down wherever the player
// is.
void FarmCustomerDataManager::UpdateGameProgressBar(bool isEntering) {
	constexpr int eggRacks = 4;
	if (!isEntering)
		UIController::instance->DisableProgressBar();
	else if (!isPlayerAtCustomerMarket)
		return;
	else if (CounterCamera::ofPlayer)
		ShowNeed(""); // hides the line, which would cover the till
	else if (!HasAnyCounterUnlocked())
		ShowNeed("Unlock Checkout Counter");
	else if (!CheckCustomerRackIsPlaced())
		ShowNeed("Place Customer Rack", ComputerPage{StoreTab, CategoryName::Furniture, eggRacks});
	else if (stock.free.empty())
		ShowNeed("Place Items In Customer Racks");
	else
		ShowNeed("");
}

// Reserved goods don't count: if the last item is already wished for, the shop isn't ready, though
// the item still stands on its rack.
bool FarmCustomerDataManager::IsShopReadyForCustomers() const {
	return !stock.free.empty() && CheckCustomerRackIsPlaced() && HasAnyCounterUnlocked();
}

// ---- finding racks and items

Ref<CustomerRack> FarmCustomerDataManager::GetRack(int rackId) const {
	return FarmManager::instance->FindContainer<CustomerRack>(FarmContainerType::CustomerRack, rackId);
}

Ref<SceneObject> FarmCustomerDataManager::GetItemOnRack(const CustomerItemData& item) const {
	const Ref<CustomerRack> rack = GetRack(item.rackId);
	return rack ? rack->GetItemInShelf(item.rackShelfId, item.rackShelfPlaceId) : none;
}

// Searches the placed items and not the free ones, so it also finds an item that a customer has
// reserved.
Shared<CustomerItemData> FarmCustomerDataManager::GetItemInSlot(int rackId, int shelf, int place) const {
	for (const Shared<CustomerItemData>& item : customersRelatedSaveData->placedItems)
		if (item->rackId == rackId && item->rackShelfId == shelf && item->rackShelfPlaceId == place)
			return item;
	return none;
}

bool FarmCustomerDataManager::CheckCustomerRackIsPlaced() const {
	return bool(FarmManager::instance->GetFirstContainerOfType(FarmContainerType::CustomerRack));
}

int FarmCustomerDataManager::GetUnlockedCountersCount() const {
	const auto& counters = FarmCounterManager::instance->countersData;
	return int(std::count_if(counters.begin(), counters.end(), [](const Ref<FarmCounter>& counter) { return counter->IsUnlocked(); }));
}

// Counts free items only, so the result can be lower than the number of objects on the rack.
int FarmCustomerDataManager::GetItemsCountInRack(int rackId) const {
	return int(std::count_if(stock.free.begin(), stock.free.end(), [=](const auto& item) { return item->rackId == rackId; }));
}
