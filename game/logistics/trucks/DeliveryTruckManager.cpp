/*
 * Turns orders into truckloads and sends them out one at a time. PlaceDelivery fills the loads,
 * StartCountdown begins the wait for the front one, and OnEveryFrame counts down and spawns the
 * truck, which reports back through OnTruckReached, HandOver and OnEndDelivery; the last starts
 * the next wait. isDeliveryTruckInQueue is set from the start of the wait until the truck arrives,
 * and currentActiveTruck from its spawning until it has left, so both hold while it drives in.
 * InitializeDeliveryTruckManager has to run first, since it loads truckData.
 */
#include "game/logistics/trucks/DeliveryTruckManager.h"

#include "engine/core/Register.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/boxes/Box.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/logistics/trucks/DeliveryTruck.h"
#include "game/logistics/trucks/DeliveryTruckUIManager.h"
#include "game/player/items/FreeGround.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"

#include <algorithm>
#include <cmath>

REGISTER(DeliveryTruckItems)
REGISTER(PlacedDelivery)
REGISTER(PurchasedTruck)
REGISTER(DeliveryTruckSaveableData)
REGISTER(DeliveryTruckManager)

static constexpr float longWait = 20; // seconds; a wait that is at least as long costs twice as much to skip
static constexpr float lastSkip = 5;  // seconds before the truck arrives; later the wait can't be skipped

void DeliveryTruckManager::OnCreated() {
	instance = this;
}

// Moves a box to the purchased items if the store no longer has its goods. It waits there until there are such goods again.
static bool IsMovedToPurchasedItems(const Shared<DeliveryTruckItems>& box) {
	if (GameManager::instance->GetItem(box->Key()))
		return false;
	const Shared<ItemSavingProps> record = New<ItemSavingProps>();
	record->mainCatId = box->catId;
	record->subCatId = box->subCatId;
	record->itemId = box->itemId;
	record->itemCount = box->itemCount;
	record->isInBox = true;
	ItemsSavingManager::instance->AddPurchasedItem(record, true);
	// Makes std::erase_if drop the box from its load, so that it isn't kept in both places.
	return true;
}

void DeliveryTruckManager::InitializeDeliveryTruckManager() {
	truckData = Saved<DeliveryTruckSaveableData>("_TruckData", this);
	if (truckData->purchaseTruckIds.empty())
		truckData->purchaseTruckIds.push_back(New<PurchasedTruck>());
	// Until the player's settings are saved, automatic unloading is switched on at each start.
	if (!truckData->saveDeliverySettings)
		truckData->autoDeliveryUnloading = true;
	for (const Shared<PlacedDelivery>& load : truckData->placedDeliveries)
		std::erase_if(load->deliveryItems, IsMovedToPurchasedItems);
	// Only after the boxes were moved is it known which loads are empty. An empty one would send
	// out a truck with nothing to hand over, and HandOver is what removes a load.
	std::erase_if(truckData->placedDeliveries, [](const Shared<PlacedDelivery>& load) { return load->deliveryItems.empty(); });
	// A load that had reached the yard gets its truck back there at once. One that was still on
	// the road waits through a new countdown.
	if (!truckData->placedDeliveries.empty() && truckData->placedDeliveries.front()->deliveryReached)
		SpawnDeliveryTruck();
	else
		StartCountdown();
}

// ---- orders

void DeliveryTruckManager::PlaceDelivery(const std::vector<BoxDataToSpawn>& lines) {
	// At least 1: with 0, a load that has its first box would never match the capacity, and the
	// whole order would go into one truck.
	const std::size_t capacity = std::size_t(std::max(1, ActiveTruck().deliveryTruckCapacity));
	Shared<PlacedDelivery> load;
	for (const BoxDataToSpawn& line : lines)
		for (int i = 0; i < line.count; i++) {
			// With a capacity of 4, lines of 3 and 6 boxes become loads of 4, 4 and 1, the first
			// one mixing both items. Loads are made only when a box needs one, so an empty order
			// leaves none, and a new order never tops up an earlier load.
			if (!load || load->deliveryItems.size() == capacity) {
				load = New<PlacedDelivery>();
				// The truck and the unloading setting are fixed when ordering; later changes apply
				// to later orders.
				load->deliveryTruckId = truckData->activeTruckId;
				load->autoUnloadingDelivery = truckData->autoDeliveryUnloading;
				truckData->placedDeliveries.push_back(load);
			}
			const Shared<DeliveryTruckItems> box = New<DeliveryTruckItems>();
			box->catId = int(line.item->mainCatID);
			box->subCatId = line.item->subCatId;
			box->itemId = line.item->itemID;
			load->deliveryItems.push_back(box);
		}
	StartCountdown();
}

bool DeliveryTruckManager::HasLessonItem(const ItemKey& item) const {
	return std::ranges::any_of(truckData->placedDeliveries, [&](const Shared<PlacedDelivery>& load) {
		return std::ranges::any_of(load->deliveryItems, [&](const Shared<DeliveryTruckItems>& box) { return item.Names(box->Key()); });
	});
}

// Finds a box that a truck has put down, for lessons that point at a "Delivery".
void DeliveryTruckManager::FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) {
	constexpr float reach = 4;
	if (kind != "Delivery")
		return;
	// Doesn't stop at the first match, so the last box within reach wins. Without one, target
	// stays as it was.
	for (const Ref<SceneObject>& box : BoxManager::instance->spawnedBoxes)
		if (box && Distance(box->Position(), deliveryItemPoint->Position()) < reach)
			target = box;
}

// Takes a box off the front load, which must still list its item, since the search result is
// erased unchecked. Boxes with the same key are interchangeable. When the last one goes, the load
// goes too, and the front is then the next load even though the truck is still in the yard.
void DeliveryTruckManager::HandOver(Ref<Box> box) {
	std::vector<Shared<DeliveryTruckItems>>& boxes = truckData->placedDeliveries.front()->deliveryItems;
	const ItemKey key = box->itemData->Key();
	boxes.erase(std::ranges::find_if(boxes, [&](const Shared<DeliveryTruckItems>& one) { return one->Key() == key; }));
	if (boxes.empty())
		truckData->placedDeliveries.erase(truckData->placedDeliveries.begin());
	// The box has left the load by now, so a restart doesn't put it into the truck again.
	box->SaveDeliveredBox();
}

Vec3 DeliveryTruckManager::FreeSpot(const SceneObject& box) const {
	return FindGroundNear(box, {deliveryItemPoint->Position(), box.Rotation()});
}

// ---- the wait

void DeliveryTruckManager::StartCountdown() {
	// Set before the early return, so that it is also cleared when the last load is done.
	GameTutorialManager::instance->isOrderUnderWay = !truckData->placedDeliveries.empty();
	// A new order during a wait or a delivery must not restart the timer; OnEndDelivery calls this
	// again for the loads that remain.
	if (truckData->placedDeliveries.empty() || isDeliveryTruckInQueue || currentActiveTruck)
		return;
	const bool isFirst = truckData->deliveryCount == 0; // the first wait can be skipped for free, so that the player learns how
	isDeliveryTruckInQueue = true;
	deliveryTimer = 0;
	deliveryTruckSpawnTime = float(isFirst ? firstWait : RandomInt(shortestWait, longestWait + 1));
	deliveryTruckBlitzCount = isFirst ? 0 : GetBlitzCount(deliveryTruckSpawnTime);
}

int DeliveryTruckManager::GetBlitzCount(float secondsLeft) const {
	// With 20 seconds left the skip costs double, with 19 the plain amount.
	return secondsLeft >= longWait ? BlitzAmountForSkip * 2 : BlitzAmountForSkip;
}

void DeliveryTruckManager::OnEveryFrame() {
	// While this is set, placedDeliveries isn't empty: StartCountdown checks for a load, and the
	// truck makes its boxes only after OnTruckReached has cleared the flag.
	if (!isDeliveryTruckInQueue)
		return;
	deliveryTimer += FrameTime();
	const Shared<PlacedDelivery> load = truckData->placedDeliveries.front();
	const float left = load->fastDelivery ? 0 : std::max(0.f, deliveryTruckSpawnTime - deliveryTimer);
	// Rounds up to whole seconds, so 19.2 seconds left still cost double. The first delivery keeps
	// its price of 0.
	if (truckData->deliveryCount > 0)
		deliveryTruckBlitzCount = GetBlitzCount(std::ceil(left));
	IfThere(DeliveryTruckUIManager::instance)->ShowCountdown(left, deliveryTruckBlitzCount, left > lastSkip);
	// The truck drives in during the end of the countdown: with a remainingDeliveryTime of 8, it
	// spawns when 8 seconds are left. The check for an active truck keeps the following frames
	// from spawning more.
	if (!currentActiveTruck && left <= Truck(load->deliveryTruckId).remainingDeliveryTime)
		SpawnDeliveryTruck();
}

// The flag is tested first because front() must not be called on an empty list.
bool DeliveryTruckManager::CanSkip() const { return isDeliveryTruckInQueue && !truckData->placedDeliveries.front()->fastDelivery; }

void DeliveryTruckManager::OnBlitzBtnPressed() {
	if (!CanSkip())
		return; // the wait was already skipped by another finger
	if (PlayerDataManager::instance->playerData->Vavod() < deliveryTruckBlitzCount) {
		UIController::instance->EnableNotEnoughBlitzPanel();
		Report("NoBlitz_");
		return;
	}
	EarnVavod(-deliveryTruckBlitzCount);
	OnFastDelivery();
}

void DeliveryTruckManager::OnRVBtnPressed() {
	AdsMediationManager::instance->ShowRewardedVideo({this, &DeliveryTruckManager::OnAdWatched}, {this, &DeliveryTruckManager::OnNoAd});
	Report("DelTruck_RV");
}

void DeliveryTruckManager::OnAdWatched() {
	OnFastDelivery();
	Report("successRVAd_DelTruck");
}

void DeliveryTruckManager::OnNoAd() {
	Say("Ad not Available!");
	Report("failRVAd_DelTruck");
}

void DeliveryTruckManager::OnFastDelivery() {
	if (!CanSkip())
		return; // the truck came during the ad
	// This drops the time left to 0, so the next frame spawns the truck, and Deliver makes it
	// hurry. A truck that is already driving has passed that point and is sped up here.
	truckData->placedDeliveries.front()->fastDelivery = true;
	IfThere(currentActiveTruck)->Hurry();
}

// ---- the truck on the road

void DeliveryTruckManager::SpawnDeliveryTruck() {
	const Shared<PlacedDelivery> load = truckData->placedDeliveries.front();
	currentActiveTruck = Spawn(Truck(load->deliveryTruckId).deliveryTruckPrefab);
	currentActiveTruck->Object()->Activate();
	// The children's order is the order of the route. The truck starts at the first entry point,
	// or at the last if its load had already reached the yard.
	currentActiveTruck->Deliver(load, TruckEntryRouteParent->Children(), TruckExitRouteParent->Children());
}

void DeliveryTruckManager::OnTruckReached() {
	// The front is still this truck's load, since none of its boxes has been handed over yet.
	truckData->placedDeliveries.front()->deliveryReached = true;
	isDeliveryTruckInQueue = false;
	IfThere(DeliveryTruckUIManager::instance)->EnableDeliveryCounterPanel(false);
}

void DeliveryTruckManager::OnEndDelivery() {
	// Has to be cleared before StartCountdown, which does nothing while a truck is active. The
	// count goes up before it too, or the next wait would again be treated as the first.
	currentActiveTruck = none;
	truckData->deliveryCount++;
	Report("DeliveryComplete");
	StartCountdown();
}

// ---- the trucks

const DeliveryTrucks& DeliveryTruckManager::Truck(int id) const {
	const auto truck = std::ranges::find(availabeDeliveryTruck, id, &DeliveryTrucks::deliveryTruckId);
	// An unknown id falls back to the first truck, so the list must not be empty.
	return truck == availabeDeliveryTruck.end() ? availabeDeliveryTruck.at(0) : *truck;
}

bool DeliveryTruckManager::IsMaxCapacityTruckSelected() const {
	return std::ranges::none_of(availabeDeliveryTruck, [&](const DeliveryTrucks& truck) { return truck.deliveryTruckCapacity > ActiveTruck().deliveryTruckCapacity; });
}

bool DeliveryTruckManager::IsVehiclePurchased(int id) const {
	return std::ranges::any_of(truckData->purchaseTruckIds, [&](const Shared<PurchasedTruck>& truck) { return truck->_purchaseTruckId == id; });
}

std::vector<std::string> DeliveryTruckManager::GetPurchasedTruckNames() const {
	std::vector<std::string> names;
	for (const DeliveryTrucks& truck : availabeDeliveryTruck)
		if (IsVehiclePurchased(truck.deliveryTruckId))
			names.push_back(truck.truckname);
	return names;
}

void DeliveryTruckManager::SetActiveTruck(const std::string& name) {
	// An unknown name leaves the active truck as it is. Ownership isn't checked here;
	// GetPurchasedTruckNames lists the names to choose from.
	if (const auto truck = std::ranges::find(availabeDeliveryTruck, name, &DeliveryTrucks::truckname); truck != availabeDeliveryTruck.end())
		truckData->activeTruckId = truck->deliveryTruckId;
}

bool DeliveryTruckManager::OnPurchasedVehicle(int id) {
	const int price = Truck(id).truckPrice;
	if (PlayerDataManager::instance->playerData->Money() < price) {
		UIController::instance->EnableNoCashPanel();
		Report(Format("NoCshTruck_{0}", id));
		return false;
	}
	// Recorded before the objective is told, because CountDone reads this list. Buying a truck
	// doesn't make it the active one.
	truckData->purchaseTruckIds.push_back(New<PurchasedTruck>());
	truckData->purchaseTruckIds.back()->_purchaseTruckId = id;
	Pay(price);
	Report(Format("Truckpurchased_{0}", id));
	IfThere(GameObjectiveManager::instance)->OnPerformTask(Format("TruckPrchsd_{0}", id));
	return true;
}

// For "TruckPrchsd_3" it reads the id 3 and gives 1 if that truck is owned, otherwise 0. Other
// tasks, or an id that can't be read, give -1. The prefix must match the one in
// OnPurchasedVehicle.
int DeliveryTruckManager::CountDone(const std::string& task) const {
	static const std::string goal = "TruckPrchsd_";
	int id = 0;
	return task.starts_with(goal) && ReadText(task.substr(goal.size()), id) ? IsVehiclePurchased(id) : -1;
}
