/*
 * Keeps the list of baskets in the laundry and turns it into saved orders and back.
 * InitializeLaundaryData loads the save and has RestoreOrder rebuild each customer with his
 * basket; GatherOrders writes the list back into the save data. Customers add a basket once it is
 * on the counter and remove it when they get it back, which also counts them as served. That count
 * and the oldest basket decide the hint from ReadyLine, while Chores checks which furniture is
 * still needed.
 */
#include "game/leisure/laundry/LaundaryManager.h"

#include "engine/core/Register.h"
#include "game/leisure/laundry/DirtyClothCounter.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/leisure/laundry/LaundaryCleanClothRack.h"
#include "game/leisure/laundry/LaundaryCustomer.h"
#include "game/leisure/laundry/LaundaryCustomerManager.h"
#include "game/leisure/laundry/LaundaryMachine.h"
#include "game/player/controls/PlayerController.h"
#include "game/shell/app/GameController.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"

#include <algorithm>

enum { washerPage = 1, dryerPage, furniturePage }; // numbers of the store's pages, in the category of machines

REGISTER(LaundryOrder)
REGISTER(LaundarySavableData)
REGISTER(LaundaryManager)

void LaundaryManager::OnCreated() {
	Business::OnCreated();
	instance = this;
}

Routine LaundaryManager::InitializeLaundaryData() {
	laundarySaveableData = Saved<LaundarySavableData>("_LaundaryData", this, {this, &LaundaryManager::GatherOrders});
	// An order that fails to load goes to lostOrders, from where GatherOrders puts it into the
	// next save. Without that, saving once would erase it.
	Await(RestoreEach(laundarySaveableData->orders, {this, &LaundaryManager::RestoreOrder}, 10, {this, [this](Shared<LaundryOrder> order) { lostOrders.push_back(order); }}));
	Restore(laundarySaveableData->StateOrOlder(laundarySaveableData->isLaundaryPurchased, laundarySaveableData->totalAdsWatchedForUnlockLaundry));
}

void LaundaryManager::OnOpen(bool open, bool byPlayer) {
	if (open && byPlayer)
		IfThere(GameObjectiveManager::instance)->OnPerformTask("OpenLaundry");
}

int LaundaryManager::CountDone(const std::string& task) const {
	if (task == "OpenLaundry")
		return record->openStatus;
	// Tasks unknown here give -1, to tell them from a known task of which nothing has been done
	// yet, 0.
	return task == "SrvLaundryCustmr" ? laundarySaveableData->customerServed : -1;
}

// ---- what is left to do

bool LaundaryManager::HasMachineFor(BucketStatus status) const {
	// The required status tells the two sorts of machine apart: Dirty finds a washer, Wet a dryer.
	return std::ranges::any_of(Furniture<LaundaryMachine>(), [&](const Ref<LaundaryMachine>& machine) { return machine->requiredBucketState == status; });
}

std::vector<Chore> LaundaryManager::Chores() const {
	std::vector<Chore> chores = Business::Chores();
	const auto order = [&](const char* id, const char* text, int page, bool isThere) {
		chores.push_back({id, text, 0, 0, isThere, ComputerPage{StoreTab, CategoryName::Machine, page}});
	};
	order("Counter", "Use the Store to order Counter For Customers", furniturePage, !Furniture<DirtyClothCounter>().empty());
	order("Washer", "Use the Store to order Washing Machine", washerPage, HasMachineFor(BucketStatus::Dirty));
	order("Dryer", "Use the Store to order Dryer Machine", dryerPage, HasMachineFor(BucketStatus::Wet));
	order("Rack", "Use the Store to order Racks To Place Clean Clothes", furniturePage, !Furniture<LaundaryCleanClothRack>().empty());
	return chores;
}

// Returns what the player should do next. Once the first customer has been served, an open laundry shows no line.
std::string LaundaryManager::ReadyLine() const {
	if (!record->openStatus)
		return openText;
	if (laundarySaveableData->customerServed > 0)
		return "";
	if (laundaryBuckets.empty())
		return "Wait For Customer To Arrive!";
	const LaundaryBucket& basket = *laundaryBuckets.front();
	// IsToBeCarriedOn is false on a rack and in a running machine. Racks refuse baskets that
	// aren't clean, so this one must be in a running machine.
	if (!basket.IsToBeCarriedOn() && !basket.IsClean())
		return "Wait For Machine To Complete Working!";
	switch (basket.currentStatus) {
	case BucketStatus::Dirty: return "Get Bucket From Bucket Counter And Place In Washer";
	case BucketStatus::Wet: return "Get Clean Clothes From Washer And Place In Dryer";
	default: break;
	}
	if (LaundaryCustomerManager::instance->GetCustomerAtCounter())
		return "Pick up the basket & point and click on the customer to hand over";
	// Here the clothes are clean. If the basket isn't on a rack yet, it has to be taken there;
	// otherwise only its owner is awaited.
	return basket.IsToBeCarriedOn() ? "Get Dry Clothes From Dryer And Place In Clean Clothes Rack" : "Wait For Customer To Arrive!";
}

// ---- baskets

void LaundaryManager::AddNewBucket(Ref<LaundaryBucket> basket) {
	laundaryBuckets.push_back(basket);
	CheckProgress(false);
}

void LaundaryManager::RemoveBucket(Ref<LaundaryBucket> basket) {
	std::erase(laundaryBuckets, basket);
	// Counted before the goals and the progress check are told, so that CountDone already gives
	// the new number if they ask for it.
	laundarySaveableData->customerServed++;
	IfThere(GameObjectiveManager::instance)->OnPerformTask("SrvLaundryCustmr");
	CheckProgress(false);
}

void LaundaryManager::GatherOrders() {
	std::vector<Shared<LaundryOrder>> orders = lostOrders;
	for (const Ref<LaundaryBucket>& basket : laundaryBuckets) {
		const Shared<LaundryOrder> order = New<LaundryOrder>();
		order->orderNumber = basket->orderNumber;
		order->currentStatus = basket->currentStatus;
		const bool isHeld = GameController::instance->currentPicketItem == basket->Object();
		// A basket in the player's hands has no holder and will lie on the floor after a restart,
		// so the player's own position is saved for it.
		order->position = (isHeld ? PlayerController::instance->Object() : basket->Object())->Position();
		// Furniture that isn't joined is not recorded. The order then keeps Floor as its holder,
		// and its position counts.
		if (const Ref<BasketPlaces> holder = basket->Holder(); holder && holder->isJoined) {
			order->holder = holder->Kind();
			order->machineId = holder->Number();
			order->place = holder->PlaceOf(*basket);
			if (const Ref<LaundaryMachine> machine = holder->Find<LaundaryMachine>())
				order->machineTimer = machine->machineTimer;
		}
		orders.push_back(order);
	}
	laundarySaveableData->orders = orders;
}

Ref<BasketPlaces> LaundaryManager::HolderOf(const LaundryOrder& order) const {
	// Numbers are unique only within a class: counter 2 and rack 2 can both exist, so the kind has
	// to choose the class first.
	switch (order.holder) {
	case BasketHolder::Counter: return OfNumber<DirtyClothCounter>(order.machineId);
	case BasketHolder::Machine: return OfNumber<LaundaryMachine>(order.machineId);
	case BasketHolder::Rack: return OfNumber<LaundaryCleanClothRack>(order.machineId);
	default: return none;
	}
}

void LaundaryManager::RestoreOrder(Shared<LaundryOrder> order) {
	const Ref<LaundaryBucket> basket = LaundaryCustomerManager::instance->SpawnOrder(order->orderNumber);
	basket->laundaryCustomer->WaitOutside();
	basket->ChangeBucketCurrentStatus(std::min(order->currentStatus, BucketStatus::Ready)); // after a restart, the owner has to be called again
	const Ref<BasketPlaces> holder = HolderOf(*order);
	// The basket goes to the floor if its furniture is gone, the place doesn't exist or another
	// basket has it. A rack with 3 places accepts 0 to 2; of two orders saved for place 0 of one
	// machine, the second ends up on the floor.
	if (!holder || order->place < 0 || order->place >= int(holder->places.size()) || holder->At(order->place)) {
		basket->LieAt(order->position + Vec3{0, 0.3f, 0});
	} else {
		holder->Put(basket, order->place);
		// Set before the machine's next frame, which would otherwise take this for a new run and
		// report its start. Saved after 12 of 30 seconds, it runs for 18 more.
		if (const Ref<LaundaryMachine> machine = holder->Find<LaundaryMachine>())
			machine->machineTimer = order->machineTimer;
	}
	laundaryBuckets.push_back(basket);
}
