/*
 * Runs the supermarket: it restores the shop from its save, then keeps saved data, stock, lessons
 * and goals in step while the player builds and shoppers buy. A product enters the stock in
 * OnNewRackItem(), is promised to one shopper by CreateCustomersWishList(), and is then either
 * sold by RemoveItemsFromStore() or freed by OfferAgain(). The stock is given this object as its
 * Shelves, so PutInPlace() and FindPlace() do the actual placing. InitializeStoreData() has to
 * load storeData before the methods that read or write it are used.
 */
#include "game/motel/store/SuperStoreManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/Arrivals.h"
#include "game/business/grounds/BusinessDirt.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/barn/IRackItem.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/logistics/barn/StoreRackShelf.h"
#include "game/logistics/storage/StorageRoomManager.h"
#include "game/motel/store/CashCounterManager.h"
#include "game/motel/store/StoreSign.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"
#include "game/ui/notifications/NotificationManager.h"

#include <algorithm>

REGISTER(SuperStoreManager)

static constexpr const char* lessons = "SuperStore";
static constexpr const char* firstName = "SUPERSTORE";
static constexpr const char* soldOutNotice = "SPSStockOut";
static constexpr float secondsBetweenAds = 150;
static constexpr float secondsBetweenLooks = 5; // between two searches for free places on the racks, for goods that have none

void SuperStoreManager::OnCreated() {
	Business::OnCreated();
	instance = this;
}

// ---- loading and saving

static Shared<BusinessRecord> StateOf(const SuperStoreSavableData& old) {
	const Shared<BusinessRecord> state = New<BusinessRecord>();
	// The old fields don't tell whether the shop was ready, so a bought one starts as NotReady.
	// One that isn't bought keeps the default status of a new record.
	if (old.isStorePurchased)
		state->status = BusinessStatus::NotReady;
	state->openStatus = old.openStatus;
	state->totalAdsWatched = old.totalAdsWatchedForUnlockSuperStore;
	state->dustBinTrashCounter = old.trashPickedCounter;
	state->mopTrashCounter = old.dustRemovedCounter;
	return state;
}

Routine SuperStoreManager::InitializeStoreData() {
	storeData = Saved<SuperStoreSavableData>("_SuperSoreData", this, {this, &SuperStoreManager::UpdateRecord});
	// An older save has no state. It is built here because Restore() below needs one.
	if (!storeData->state)
		storeData->state = StateOf(*storeData);
	UpdateStoreName(storeData->superStoreName.empty() ? firstName : storeData->superStoreName);
	stock.Restore(storeData->placedItems);
	Restore(storeData->state);
	HideFirst(woodContainer, storeData->doorWoodsRemovedCounter);
	// A ready shop shows no planks, however many the save counted as removed.
	if (record->status == BusinessStatus::Ready)
		OpenWindows();
	RestoreParts(posCounters, storeData->activeCountersIndex);
	RestoreParts(superStoreExpension, storeData->activeExpensionIndex);
	UnlockFirstTill();
	for (const Ref<CashCounterManager>& till : Object()->FindAllBelow<CashCounterManager>())
		till->onCustomerServed.Subscribe({this, &SuperStoreManager::OnCustomerServed});
	// The flag is set in the same step as it is read, so a save gets these racks at most once.
	// Only a save that holds false gets them, as new data starts with true. They come before the
	// goods, which need racks to stand on.
	if (!std::exchange(storeData->initialRacksAssigned, true))
		PlaceInitialRacks();
	// Waits until the saved goods have been through PutBack(). Only then does FillGaps() look for
	// room for those without a place, so it can't take a place that a later product still has in
	// the save.
	Await(RestoreEach(storeData->placedItems, {this, &SuperStoreManager::PutBack}));
	FillGaps();
	CallEvery(secondsBetweenLooks, &SuperStoreManager::FillGaps);
	if (IsBusinessOpend() && stock.IsSoldOut())
		IfThere(NotificationManager::instance)->OnAddNotification(soldOutNotice, 1);
	CheckProgress(false);
	// Catches up with a save in which the two guests were served earlier.
	OnMotelCustomerServed();
}

// The reverse of StateOf(): copies the current state into the older separate fields, so that both
// forms in the save agree.
void SuperStoreManager::UpdateRecord() {
	storeData->openStatus = record->openStatus;
	storeData->isStorePurchased = IsBought();
	storeData->totalAdsWatchedForUnlockSuperStore = record->totalAdsWatched;
	storeData->trashPickedCounter = record->dustBinTrashCounter;
	storeData->dustRemovedCounter = record->mopTrashCounter;
}

void SuperStoreManager::UpdateStoreName(const std::string& name) {
	storeData->superStoreName = name;
	// A player who types exactly this first name gets the translated text as well.
	const auto show = name == firstName ? ShowLocalized : ShowPlain; // only the first name has translations
	for (const Ref<Label>& text : superStoreNameTxts)
		show(text, name);
}

void SuperStoreManager::OnMotelCustomerServed() const {
	if (StoreSign::AreGuestsServed())
		Lesson{lessons, "Store_Guests"}.Complete();
}

// ---- opening and closing

bool SuperStoreManager::CanOpen() const {
	// The first reason that applies wins: level, then purchase, then stock. An empty reason means
	// that the shop can open. Merely asking has a visible effect, since a refusal is also shown to
	// the player.
	const std::string reason = !sign->IsLevelReached() ? sign->LevelText()
		: !IsBought() ? "Purchase Super Store First!"
		: stock.IsSoldOut() ? "Purchase Some Store Products First!" : "";
	if (!reason.empty())
		Say(reason);
	return reason.empty();
}

// Counts how long the store was open since the last ad. OnCustomerServed() shows the next one.
void SuperStoreManager::OnEveryFrame() {
	if (arrivals->startSpawning && GameController::instance->gameStarted)
		storeAdsTimer += FrameTime();
}

void SuperStoreManager::OnCustomerReachedToCounter() {
	Report(Format("StoreCusCntr_{0}", ++customerReachedAtCounter));
	CheckProgress(false);
}

void SuperStoreManager::OnCustomerServed(bool byCashier) {
	// This total is saved and goes on growing, while the report below uses the count since the map
	// was opened.
	storeData->servedCustomerCount++;
	Report(Format("StoreCusSrvd_{0}", ++servedCustomerCount));
	// A cashier's sale shows no ad and leaves the timer alone. At 160 seconds, for example, it
	// stays at 160 until the player serves somebody himself, which resets it and shows the ad.
	// Exactly 150 is still too early.
	if (byCashier || storeAdsTimer <= secondsBetweenAds)
		return;
	storeAdsTimer = 0;
	IfThere(AdsMediationManager::instance)->ShowInterstitial();
}

// ---- what is left to do

std::vector<Chore> SuperStoreManager::Chores() const {
	std::vector<Chore> chores = Business::Chores();
	chores.push_back({"OrderRack", "Use Store to order racks and place them in Supermarket", 0, 0, !storeRacks.empty(), ComputerPage{StoreTab, CategoryName::Packaging}});
	// This chore can come back: it is open again whenever the stock is sold out.
	chores.push_back({"OrderItems", "Use Store to order products and place them in Racks", 0, 0, !stock.IsSoldOut(), ComputerPage{StoreTab, CategoryName::Food}});
	return chores;
}

std::vector<Chore> SuperStoreManager::LastRows() const {
	return {{"OpenStore", openText, 0, 0, IsBusinessOpend()}, {"ServeCustomer", serveText}};
}

void SuperStoreManager::OnStatus() {
	if (record->status == BusinessStatus::Ready)
		OpenWindows();
	// Can be repeated on any status: the till follows the shop's sign, and one that is already
	// listed isn't added twice.
	UnlockFirstTill();
	Lesson{lessons, "Store_Purchase"}.Teach("SS_Purchase");
}

// Takes the planks off the windows.
void SuperStoreManager::OpenWindows() {
	// Saves the full number of planks, so that they are hidden after loading too.
	storeData->doorWoodsRemovedCounter = woodContainer->ChildCount();
	HideFirst(woodContainer, storeData->doorWoodsRemovedCounter);
}

void SuperStoreManager::OnRemoveDirt(Ref<BusinessDirt> dirt) {
	// The base goes first, because the trash and dust counters read below belong to its record.
	// Planks are counted here instead, in storeData.
	Business::OnRemoveDirt(dirt);
	switch (dirt->kind) {
	case DirtKind::Trash:
		Report(Format("StoreTrashRmv{0}", record->dustBinTrashCounter));
		// With 8 children in the container, the lesson waits for a count of 8.
		if (record->dustBinTrashCounter >= trashContainer->ChildCount())
			Lesson{lessons, "Store_Trash"}.Teach("SS_Trash");
		break;
	case DirtKind::Dust:
		Report(Format("StoreDustRmv{0}", record->mopTrashCounter));
		if (record->mopTrashCounter >= dustContainer->ChildCount())
			Lesson{lessons, "Store_Dust"}.Teach("SS_Dust");
		break;
	case DirtKind::Wood:
		storeData->doorWoodsRemovedCounter++;
		break;
	}
}

// ---- further tills, and more room

void SuperStoreManager::RestoreParts(const std::vector<Upgrade>& parts, const std::vector<int>& bought) {
	// Parts are saved by their index. Reordering the lists in the map would give players other
	// parts than they bought, so new ones belong at the end.
	for (int i = 0; i < int(parts.size()); i++) {
		const Ref<UnlockSign> part = parts[std::size_t(i)].sign;
		part->Restore(Contains(bought, i), 0);
		part->onChange.Subscribe({this, &SuperStoreManager::OnPartBought});
	}
}

// Brings the saved indices up to date with the signs and returns whether one was new. With 0 saved
// and signs 0 and 2 unlocked, it appends 2 and returns true; a second call changes nothing and
// returns false.
static bool AddBought(const std::vector<Upgrade>& parts, std::vector<int>& bought) {
	const std::size_t before = bought.size();
	for (int i = 0; i < int(parts.size()); i++)
		if (parts[std::size_t(i)].sign->isUnlocked && !Contains(bought, i))
			bought.push_back(i);
	return bought.size() > before;
}

// Unlocks the first till once the supermarket is bought. It comes with the shop, and mustn't count for a goal.
void SuperStoreManager::UnlockFirstTill() {
	posCounters.at(0).sign->Restore(sign->isUnlocked, 0);
	// Listing the till at once keeps OnPartBought() from taking it for a new purchase later. The
	// result is dropped, so no goal moves.
	AddBought(posCounters, storeData->activeCountersIndex);
}

void SuperStoreManager::OnPartBought() {
	// Tills and expansions share this handler, which isn't told what changed. It compares both
	// lists with their signs, and only a list that grew counts for its goal.
	if (AddBought(posCounters, storeData->activeCountersIndex))
		IfThere(GameObjectiveManager::instance)->OnPerformTask("UnlckCshCuntr");
	if (AddBought(superStoreExpension, storeData->activeExpensionIndex))
		IfThere(GameObjectiveManager::instance)->OnPerformTask("SSExpand");
}

std::vector<UpgradeGroup> SuperStoreManager::Upgrades() const {
	return {{"SuperMarket", "POS Counters", posCounters}, {"SuperMarket", "Expansions", superStoreExpension}};
}

int SuperStoreManager::CountDone(const std::string& task) const {
	// Tills 0 and 2 give 1. Before the first till is listed, max() gives 0 instead of -1, which is
	// the answer for a task that isn't counted here.
	if (task == "UnlckCshCuntr")
		return std::max(0, int(storeData->activeCountersIndex.size()) - 1); // without the first till, which came with the shop
	return task == "SSExpand" ? int(storeData->activeExpensionIndex.size()) : -1;
}

// ---- racks

int SuperStoreManager::OnNewRackPlaced(Ref<SceneObject> rack) {
	// The passed id is ignored. The real one is read from the last rack in the list, so this
	// relies on Enrol() adding at the end.
	RegisterExistingRack(rack, -1);
	return storeRacks.back()->RackId();
}

void SuperStoreManager::RegisterExistingRack(Ref<SceneObject> object, int) {
	const Ref<StoreRack> rack = object->Find<StoreRack>();
	Enrol(storeRacks, rack);
	// A rack that registers before the save is loaded is only listed. It doesn't count for goals,
	// and progress isn't checked.
	if (storeData)
		OnNewRack(*rack);
}

bool SuperStoreManager::IsForFruit(const StoreRack& rack) const {
	// The item id alone isn't enough: it counts as a fruit rack only within subcategory 0.
	return rack.SubCatId == 0 && Contains(fruitRackIds, rack.itemId);
}

void SuperStoreManager::OnNewRack(const StoreRack& rack) {
	if (const Ref<GameObjectiveManager> goals = GameObjectiveManager::instance) {
		// One rack can serve three tasks: a fruit rack performs SSRack, SSRack_0 and SSRack_Fruit.
		goals->OnPerformTask("SSRack");
		goals->OnPerformTask(Format("SSRack_{0}", rack.SubCatId));
		if (IsForFruit(rack))
			goals->OnPerformTask("SSRack_Fruit");
	}
	CheckProgress(true);
}

void SuperStoreManager::OnRackRemoved(int uniqueId) {
	// An unknown id gives none, which matches no listed rack, so nothing is erased.
	std::erase(storeRacks, GetRack(uniqueId));
	CheckProgress(true);
}

Ref<StoreRack> SuperStoreManager::GetRack(int rackId) const {
	return FindByNumber(storeRacks, rackId);
}

Ref<SceneObject> SuperStoreManager::GetRackById(const std::vector<std::string>& ids) const {
	return HighlightKind(storeRacks, ids);
}

void SuperStoreManager::FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) {
	// When a condition isn't met, target keeps what the caller passed, for example for
	// OpenSupermarket while the shop is closed.
	if (kind == "OpenSupermarket" && IsBusinessOpend())
		target = Object();
	else if (kind == "FruitRack" && std::ranges::any_of(storeRacks, [this](const Ref<StoreRack>& rack) { return IsForFruit(*rack); }))
		target = Object();
	else if (kind == "StoreTrash")
		target = BusinessDirt::NearestLeft(trashContainer);
	else if (kind == "StoreDust")
		target = BusinessDirt::NearestLeft(dustContainer);
	else if (const Ref<SceneObject> rack = kind == "StoreRack" ? GetRackById(ids) : none)
		target = rack;
}

// Returns whether the player has food from the same page of the store: any fruit will do for a lesson. If not, the lesson gives him a new box.
bool SuperStoreManager::HasLessonItem(const ItemKey& item) const {
	const ItemKey page{item.category, item.subCategory, ItemKey::any};
	return item.category == CategoryName::Food && (ItemsSavingManager::instance->HasLessonItem(page) || StorageRoomManager::instance->HasLessonItem(page));
}

void SuperStoreManager::PlaceInitialRacks() {
	for (const InitialRacksData& place : initialRacks) {
		const Ref<ItemDatabase> item = GameManager::instance->GetItem(place.mainCat, place.subCatId, place.itemId);
		// A rack that isn't in the catalogue is skipped for good, since the caller has already set
		// the flag.
		if (!item)
			continue;
		const Shared<ItemSavingProps> saved = NewItemRecord(*item, false);
		// The id comes from the map's data, not from a counter, so saved goods that name this
		// rackId can find their rack. The record joins the saved items like that of any other
		// item.
		saved->itemUniqueId = place.rackId;
		ItemsSavingManager::instance->saveData->savedItems.push_back(saved);
		const Ref<StoreRack> rack = Spawn(item->itemPrefab)->Find<StoreRack>();
		rack->BecomeItem(*item);
		rack->UpdateItemSavingData(saved);
		rack->OnSpawnInitialRack(place.rackPlacingPoint);
	}
}

// ---- goods

Ref<SceneObject> SuperStoreManager::SpawnItem(const SuperStoreItems& item) {
	const Ref<SceneObject> unit = UnitOf(GameManager::instance->GetItem(CategoryName(item.catId), item.subCatId, item.itemId));
	return unit ? Spawn(unit) : none;
}

void SuperStoreManager::OnNewRackItem(Ref<SceneObject>, Shared<RackItemSaveData> place) {
	// Has to be asked before Add(): afterwards the stock is no longer sold out, and the notice
	// would stay.
	if (stock.IsSoldOut())
		IfThere(NotificationManager::instance)->OnRemoveNotification(soldOutNotice, 1);
	const Shared<SuperStoreItems> item = New<SuperStoreItems>();
	// PutInPlace() makes the opposite copy, so a new field usually belongs in both.
	item->catId = place->catId;
	item->subCatId = place->subCatId;
	item->itemId = place->itemId;
	item->rackId = place->containerId;
	item->shelfId = place->containerShelfId;
	item->rackPlaceId = place->containerShelfIndexPosId;
	item->sellingPrice = place->sellingPrice;
	stock.Add(item);
	// With mostWishes at 5 this takes six products, more than one shopper can buy.
	if (int(storeData->placedItems.size()) > mostWishes)
		Lesson{lessons, "Store_Box_Products_1_0"}.Complete(); // completes the lesson once there are goods for two shoppers
	CheckProgress(false);
}

std::vector<Shared<SuperStoreItems>> SuperStoreManager::CreateCustomersWishList() {
	// The + 1 is there because the upper bound is excluded: with mostWishes at 5 a shopper asks
	// for 1 to 5 products.
	const std::vector<Shared<SuperStoreItems>> wishes = stock.Promise(RandomInt(1, mostWishes + 1));
	CheckProgress(false);
	return wishes;
}

void SuperStoreManager::OfferAgain(const std::vector<Shared<SuperStoreItems>>& items) {
	for (const Shared<SuperStoreItems>& item : items)
		stock.Offer(item);
}

bool SuperStoreManager::PutInPlace(Shared<SuperStoreItems> item) {
	const Shared<RackItemSaveData> place = New<RackItemSaveData>();
	place->catId = item->catId;
	place->subCatId = item->subCatId;
	place->itemId = item->itemId;
	place->containerShelfId = item->shelfId;
	place->containerShelfIndexPosId = item->rackPlaceId;
	place->sellingPrice = item->sellingPrice;
	const Ref<StoreRack> rack = GetRack(item->rackId);
	// Nothing is spawned unless the rack still exists.
	const Ref<SceneObject> unit = rack ? SpawnItem(*item) : none;
	if (unit && rack->SpawnItemToPlace(place, unit))
		return true;
	// Reached when the rack is gone, the product can't be spawned or the rack refuses the place. A
	// unit that was spawned stands on no shelf then, so it must not stay in the scene.
	Destroy(unit);
	return false;
}

// Finds the first shelf with an empty place that suits the product, and changes item only on
// success. The flag chooses between shelves without an item name and those that have one. If shelf
// 0 is full, 1 is partly filled with this product and 2 is empty, false finds shelf 1 and true
// finds shelf 2.
static bool FindPlaceOn(StoreRack& rack, bool onEmptyShelf, SuperStoreItems& item) {
	const ItemKey kind{CategoryName(item.catId), item.subCatId, item.itemId};
	if (!rack.CanStockerPlaceItem(kind.category, kind.subCategory))
		return false;
	// The loop ends when StoreShelf() returns none for an index past the last shelf.
	for (int i = 0; const Ref<StoreRackShelf> shelf = rack.StoreShelf(i); i++)
		if (const int place = shelf->GetEmptyPlacerPointIndex(); place >= 0 && shelf->Suits(kind) && shelf->shelfItemName.empty() == onEmptyShelf) {
			item.rackId = rack.RackId();
			item.shelfId = i;
			item.rackPlaceId = place;
			return true;
		}
	return false;
}

bool SuperStoreManager::FindPlace(SuperStoreItems& item, bool onEmptyShelf) {
	if (!GameManager::instance->GetItem(CategoryName(item.catId), item.subCatId, item.itemId))
		return false; // the store no longer sells it
	// Stops at the first rack with room, and by then item already holds its rack, shelf and place.
	return std::ranges::any_of(storeRacks, [&](const Ref<StoreRack>& rack) { return FindPlaceOn(*rack, onEmptyShelf, item); });
}

void SuperStoreManager::RemoveItemsFromStore(const std::vector<Shared<SuperStoreItems>>& items) {
	// Clears the shelves by the places that the items still name. If a rack was removed in the
	// meantime, its step is skipped, but the item is sold below all the same.
	for (const Shared<SuperStoreItems>& item : items)
		IfThere(GetRack(item->rackId))->RemoveItemFromRack(item->shelfId, item->rackPlaceId);
	stock.Sell(items);
	CheckProgress(false);
	if (!stock.IsSoldOut())
		return;
	Say("Super Store Item Finished. Order More Items!");
	// Stays until the next product is placed, when OnNewRackItem() removes it.
	IfThere(NotificationManager::instance)->OnAddNotification(soldOutNotice, 1);
}
