/*
 * Keeps the gun shop's state: purchase, cleaning, name, opening, racks and toys.
 * InitializeGunShopData must run first, since the other methods read the save data that it loads.
 * Toys are tied to places by numbers in their records (rack, shelf, place), which ShelfOf and the
 * shelf itself resolve. The stock gets this manager as its Shelves and so reaches racks through
 * PutInPlace and FindPlace. Sold toys leave the shelf first and then the stock.
 */
#include "game/gunshop/shop/GunShopManager.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/Arrivals.h"
#include "game/business/furniture/FurnitureNumbers.h"
#include "game/business/grounds/BusinessDirt.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/counters/GunShopCounterManager.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/shop/GunShopRack.h"
#include "game/gunshop/shop/GunShopRackShelf.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"

REGISTER(GunShopitem)
REGISTER(GunShopSavableData)
REGISTER(GunShopManager)

static constexpr float secondsBetweenLooks = 5; // between two searches for places for toys that have none

void GunShopManager::OnCreated() {
	instance = this;
	Business::OnCreated();
}

// ---- loading and saving

// Restores the shop from the save. After each start, the shop is closed.
Routine GunShopManager::InitializeGunShopData() {
	const Ref<GameController> game = GameController::instance;
	gunShopSaveableData = Saved<GunShopSavableData>("_GunShopData", this, {this, &GunShopManager::UpdateRecord});
	Await(NextFrame());

	const Shared<BusinessRecord> state = New<BusinessRecord>();
	state->status = gunShopSaveableData->isGunShopPurchased ? BusinessStatus::NotReady : BusinessStatus::NotPurchased;
	// A finished stage counts as all the pieces there are now, not as the saved number. If the
	// save says 10 and the container has 12 children, the counter becomes 12, so IsTrashPicked
	// still holds; with the bare number the shop would need cleaning again.
	state->dustBinTrashCounter = gunShopSaveableData->isDustBinTrashCleaned ? trashContainer->ChildCount() : gunShopSaveableData->removedTrash;
	state->mopTrashCounter = gunShopSaveableData->isMopTrashCleaned ? dustContainer->ChildCount() : gunShopSaveableData->removedDust;
	Restore(state);
	CheckProgress(false);
	ShowPurchase();
	name.Begin(this, gunShopNameTexts);
	// A saved name goes to the game first, because the next line shows the game's name. Without a
	// saved one, the game's name is shown and SetGunShopName writes it to the save.
	if (!gunShopSaveableData->gunShopName.empty())
		game->UpdateGunShopName(gunShopSaveableData->gunShopName);
	SetGunShopName(game->gameData->gunShopName);

	stock.Restore(gunShopSaveableData->placedItems);
	Await(RestoreEach(gunShopSaveableData->placedItems, {this, &GunShopManager::PutBack}));
	// Looks once right away, so that toys without a place need not wait for the first of the
	// repeated searches.
	FillGaps();
	CallEvery(secondsBetweenLooks, &GunShopManager::FillGaps);
	// Subscribed only now, since the handler reads the save data loaded above.
	game->onTutorialInitialization.Subscribe({this, &GunShopManager::OnTutorialInitialization});
}

// Handed to Saved during loading. Copies the live counters into the save data; the two flags are
// worked out afresh from the containers, so they agree with the counters at that moment.
void GunShopManager::UpdateRecord() {
	gunShopSaveableData->removedTrash = record->dustBinTrashCounter;
	gunShopSaveableData->removedDust = record->mopTrashCounter;
	gunShopSaveableData->isDustBinTrashCleaned = IsTrashPicked();
	gunShopSaveableData->isMopTrashCleaned = IsDustRemoved();
}

// Completes the lesson's steps about opening, if the player opened the shop in an earlier session.
void GunShopManager::OnTutorialInitialization() {
	if (!gunShopSaveableData->openStatus)
		return;
	for (const char* step : {"GunMarketOpened", "GunMarketPanelClose"})
		GameTutorialManager::instance->OnSubTaskComplete("OpenGunShopComplete", step, "Open_GunMarket");
}

// ---- buying

void GunShopManager::OnStatus() {
	// Sets the flag and tests its old value in one step, so the counter, the highlights and the
	// lesson's steps come with the purchase alone. A shop that was loaded as bought returns here.
	if (std::exchange(gunShopSaveableData->isGunShopPurchased, true))
		return;
	GunShopCounterManager::instance->AddUnlockGunShopCounter(0);
	ShowPurchase();
	for (const Ref<SceneObject>& piece : trashContainer->Children())
		Highlight(piece, true);
	for (const char* step : {"GS_GotoGunShop", "GS_BuyAction"})
		GameTutorialManager::instance->OnSubTaskComplete("GunShop_Purchase", step);
}

// Runs after loading and after the purchase. The door follows the flag both ways, while the
// lesson's trigger is only ever switched off here.
void GunShopManager::ShowPurchase() const {
	doorTrigger->Activate(gunShopSaveableData->isGunShopPurchased);
	if (gunShopSaveableData->isGunShopPurchased)
		gunShopReachTriggerObj->Deactivate();
}

void GunShopManager::SetGunShopName(std::string newName) {
	name.Show(newName);
	gunShopSaveableData->gunShopName = newName;
}

void GunShopManager::SpawnPlayerInsideTheGunShop() const {
	Controlsmanager::instance->ChangePlayerPosition(playerInsideShopPosition);
}

void GunShopManager::PlaySound(const SoundName& sound) const {
	if (isPlayerInside && !sound.IsEmpty())
		gunShopAudioSource->Play(sound.name);
}

// ---- opening

std::string GunShopManager::WhyClosed() const {
	// The first obstacle found is the one the player hears about, so the checks follow the order
	// in which they can be removed: level, purchase, cleaning, goods. An empty text means that the
	// shop may open.
	if (!sign->IsLevelReached())
		return sign->LevelText();
	if (!gunShopSaveableData->isGunShopPurchased)
		return "Purchase Gun Shop First!";
	if (!AreAllTrashTasksComplete())
		return "Remove Trash First!";
	// Empty shelves stop the opening only until the lesson's opening step is complete. After that,
	// a sold-out shop can open, too.
	if (gunShopSaveableData->placedItems.empty() && !GameTutorialManager::instance->IsAreaTutorialComplete("Open_GunMarket", "OpenGunShopComplete", "GunMarketOpened"))
		return "Purchase Some Gun Market Products First!";
	return "";
}

bool GunShopManager::CanOpen() const {
	const std::string reason = WhyClosed();
	if (!reason.empty())
		Say(reason);
	return reason.empty();
}

void GunShopManager::OnOpen(bool open, bool byPlayer) {
	GameController::instance->gameData->gunShopOpenStatus = open;
	if (byPlayer)
		gunShopSaveableData->openStatus = open; // remembers the player's choice for lessons, since each start closes the shop
}

std::string GunShopManager::ReadyLine() const {
	const Ref<SceneObject> carried = GameController::instance->currentPicketItem;
	// A gun in the player's hands comes before all other hints, and its own errand is shown.
	if (const Ref<AssembleGun> gun = carried ? carried->Find<AssembleGun>() : none)
		return gun->Errand();
	if (!GameTutorialManager::instance->IsAreaTutorialComplete("ServeBuyItemCustomerAtGunShop"))
		return "";
	if (gunShopRacks.empty())
		return "Place Rack In Gun Shop";
	if (stock.free.empty())
		return "Place Items In The Rack For Customer";
	return Business::ReadyLine();
}

// Updates the progress line. Outside the shop, it only tells where to bring the toy that the player carries.
void GunShopManager::UpdateGameProgressBar() {
	CheckProgress(false);
	if (!isPlayerInside && !ItemPickandPlace::Held<AssembleGun>())
		UIController::instance->UpdateGameProgressText(false, "");
}

std::optional<ComputerPage> GunShopManager::NextPage() const {
	if (slots.FirstEmpty())
		return ComputerPage{StoreTab, CategoryName::Furniture, 1};
	return record->openStatus ? ComputerPage{StoreTab, CategoryName::Furniture} : ComputerPage{HomeTab};
}

// ---- racks

void GunShopManager::OnRackPlaced(Ref<GunShopRack> rack) {
	Enrol(gunShopRacks, rack);
}

Ref<GunShopRack> GunShopManager::GetRack(int rackId) const {
	return FindByNumber(gunShopRacks, rackId);
}

Ref<GunShopRackShelf> GunShopManager::ShelfOf(const GunShopitem& item) const {
	const Ref<GunShopRack> rack = GetRack(item.rackId);
	// The number comes from a saved record, so it is checked against the rack as it is now: a rack
	// with 3 shelves accepts 0 to 2. A toy without a rack or with a number outside that range gets
	// none.
	return rack && item.rackShelfId >= 0 && item.rackShelfId < int(rack->shelves.size()) ? rack->shelves[std::size_t(item.rackShelfId)] : none;
}

Ref<SceneObject> GunShopManager::GetRackById(const std::vector<std::string>& ids) const {
	return HighlightKind(gunShopRacks, ids);
}

// Leaves the target as it is for an unknown kind, or if no rack matches the ids.
void GunShopManager::FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) {
	if (kind == "ShopTrash")
		target = BusinessDirt::NearestLeft(trashContainer);
	else if (kind == "ShopDust")
		target = BusinessDirt::NearestLeft(dustContainer);
	else if (const Ref<SceneObject> rack = kind == "GunShopRack" ? GetRackById(ids) : none)
		target = rack;
}

// ---- toys

Ref<SceneObject> GunShopManager::SpawnToy(const GunShopitem& item) {
	if (const Ref<SceneObject> toy = UnitOf(GameManager::instance->GetItem(item.Key())))
		return Spawn(toy);
	LogError("There is no toy {0}", ToText(item.Key()));
	return none;
}

// Tries just the place named in the record. False if its shelf can't be found or the shelf turns
// the toy down, for example because the place is taken.
bool GunShopManager::PutInPlace(Shared<GunShopitem> item) {
	const Ref<GunShopRackShelf> shelf = ShelfOf(*item);
	return shelf && shelf->PlaceSavedItemsOnRackShelf(item);
}

// Writes the place found into the item, but does not put a toy there. Racks and shelves are tried
// in list order, and the first fit wins.
bool GunShopManager::FindPlace(GunShopitem& item, bool onEmptyShelf) {
	if (!GameManager::instance->GetItem(item.Key()))
		return false; // the store no longer sells it
	for (const Ref<GunShopRack>& rack : gunShopRacks)
		for (const Ref<GunShopRackShelf>& shelf : rack->shelves)
			if (!shelf->FirstItem() == onEmptyShelf && shelf->FindPlace(item))
				return true;
	return false;
}

void GunShopManager::OnAddItem(Shared<GunShopitem> item) {
	stock.Add(item);
}

std::vector<Shared<GunShopitem>> GunShopManager::CreateCustomersWishList() {
	return stock.Promise(RandomInt(1, mostWishes + 1));
}

void GunShopManager::RemoveItemsFromStore(const std::vector<Shared<GunShopitem>>& items) {
	// The shelves come first, because a toy is found there by the numbers in its record. A toy
	// that has no shelf is passed over here but is still handed to the stock as sold.
	for (const Shared<GunShopitem>& item : items)
		IfThere(ShelfOf(*item))->TakeAway(*item);
	stock.Sell(items);
	if (stock.IsSoldOut())
		Say("Gun Shop Item Finished. Order more to get customers!");
}

void GunShopManager::OnCustomerServeAtGunShopCounter() {
	// Counts before it reports, so the first customer gives GunShopCusSrvd_1. The count is part of
	// the save data and goes on across sessions.
	Report(Format("GunShopCusSrvd_{0}", ++gunShopSaveableData->customerServedCountAtGunShop));
}
