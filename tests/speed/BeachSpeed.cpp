// Plays long days on the beach with all its businesses open and a worker at every workplace, measures the frames and looks for faults.

#include "engine/core/Random.h"
#include "game/business/customers/Arrivals.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/business/CafeSavableData.h"
#include "game/cafe/machines/CafeMachine.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/leisure/gym/GymManager.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/logistics/trucks/DeliveryTruckManager.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/progression/ChallengesManager.h"
#include "game/roadside/carwash/CarWasherManager.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/roadside/pool/PoolCustomer.h"
#include "game/roadside/pool/PoolManager.h"
#include "game/security/ThiefController.h"
#include "game/security/ThiefManager.h"
#include "game/ui/Hud.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/LongDay.h"

#include <benchmark/benchmark.h>

#include <cstdio>
#include <set>

// Does the player's part for the workers: orders fuel and groceries, and fills the kitchen. Also checks that each piece of the
// groceries bought is on its way, in a box or on a shelf until it is sold.
class Provider {
public:
	int fuelOrders = 0, foodOrders = 0;

	// Fuel is ordered below 500, and only while no order is open. The groceries come last, because
	// a delivery under way or four boxes on the ground end the method early, and fuel and kitchen
	// mustn't wait for that.
	void BringGoods() {
		if (ThiefManager::instance->IsPaused())
			ThiefManager::instance->HideThiefInstructionPanel(); // as if the player had read it
		const Ref<GasStationManager> station = GasStationManager::instance;
		if (station->gasData->reserveGas < 500 && !station->IsAlreadyFuelOrdered()) {
			station->FillTank();
			fuelOrders++;
		}
		for (const Ref<CafeMachine>& machine : CafeManager::instance->Furniture<CafeMachine>())
			for (const Ref<CafeMachineContainer>& container : machine->machineContainers)
				if (container->takesCrates && container->Count() < 2)
					container->Fill(4);
		const Ref<DeliveryTruckManager> trucks = DeliveryTruckManager::instance;
		if (!trucks->truckData->placedDeliveries.empty() || BoxManager::instance->spawnedBoxes.size() >= 4)
			return;
		std::vector<BoxDataToSpawn> order;
		for (int fruit = 0; fruit < 4; fruit++) {
			order.push_back({GameManager::instance->GetItem(CategoryName::Food, 0, fruit), 1});
			Pay(order.back().item->buyPrice);
			// The order is expected from now on. Pieces finds it among the placed deliveries, so
			// both sides of the next comparison rise together.
			pieces += order.back().item->itemquantity;
		}
		trucks->PlaceDelivery(order);
		foodOrders++;
	}

	// Compares the pieces there are with those expected. Fewer are fine if the supermarket has
	// served someone since the last call: going from 40 to 37 is a sale then, and otherwise one
	// fault. More pieces than expected are a fault even if someone was served.
	int CountFaults() {
		const int now = Pieces(), served = SuperStoreManager::instance->storeData->servedCustomerCount;
		const bool isSale = served > std::exchange(servedBefore, served) && now < pieces;
		if (now != pieces && !isSale)
			std::printf("  %d pieces of food instead of %d\n", now, pieces);
		// The exchange stands first so that it runs in every call. The new count is what the next
		// call expects, so a loss is reported once and not again and again.
		return std::exchange(pieces, now) != now && !isSale;
	}

private:
	// Adds up single pieces on the shelves, the contents of saved boxes of food, and full boxes on
	// the way, whose size comes from the catalogue. A piece that is in none of these lists, or in
	// two, shows up as a change of the sum.
	static int Pieces() {
		int count = int(SuperStoreManager::instance->storeData->placedItems.size());
		for (const Shared<ItemSavingProps>& thing : ItemsSavingManager::instance->saveData->savedItems)
			count += thing->Key().category == CategoryName::Food ? thing->itemCount : 0;
		for (const Shared<PlacedDelivery>& load : DeliveryTruckManager::instance->truckData->placedDeliveries)
			for (const Shared<DeliveryTruckItems>& box : load->deliveryItems)
				count += GameManager::instance->GetItem(box->Key())->itemquantity;
		return count;
	}
	// Both are read when the provider is created, so the game has to be loaded by then.
	int pieces = Pieces(), servedBefore = SuperStoreManager::instance->storeData->servedCustomerCount;
};

// Counts saved things that are missing or there twice, and places of the supermarket with two things.
static int CountFaultsInBooks() {
	// Matches things and records by the address of the record, since things of the same kind have
	// equal keys. A record without a thing gets 0 from the map, one with two things gets 2, and
	// both are faults. Things whose record isn't in the list aren't reported.
	int faults = 0;
	std::map<const Record*, int> things;
	for (const Ref<ItemPickandPlace>& thing : Scene()->FindAllBelow<ItemPickandPlace>())
		if (thing->itemsSavingProps && !thing->objectDestroyed)
			things[&*thing->itemsSavingProps]++;
	for (const Shared<ItemSavingProps>& record : ItemsSavingManager::instance->saveData->savedItems)
		if (const int count = things[&*record]; count != 1) {
			faults++;
			std::printf("  %s is there %d times\n", ToText(record->Key()).c_str(), count);
		}
	std::set<std::tuple<int, int, int>> places;
	for (const Shared<SuperStoreItems>& item : SuperStoreManager::instance->storeData->placedItems)
		if (!places.emplace(item->rackId, item->shelfId, item->rackPlaceId).second) {
			faults++;
			std::printf("  two things in place %d of shelf %d of rack %d\n", item->rackPlaceId, item->shelfId, item->rackId);
		}
	return faults;
}

// Counts the swimmers who have paid. The pool has no record of them, but they walk on from the counter.
class Swimmers {
public:
	// A swimmer counts at the first call that finds them heading for a place other than the
	// counter. The set keeps only those found by the last call, so whoever has left is forgotten.
	// Finding A, then A and B, then only B returns 1, 2 and 2.
	int CountPaid() {
		std::set<const SceneObject*> now;
		const Ref<PoolManager> pool = PoolManager::instance;
		for (const Ref<SceneObject>& swimmer : pool->arrivals->activeCustomers)
			if (const Ref<SceneObject> goal = swimmer ? swimmer->Find<PoolCustomer>()->targetPoint : none; goal && goal != pool->counterPoint) {
				now.insert(swimmer.Get());
				count += !paid.contains(swimmer.Get());
			}
		paid = std::move(now);
		return count;
	}

private:
	std::set<const SceneObject*> paid;
	int count = 0;
};

// Returns the progress of all challenges. It falls when a reward is paid out, since that challenge starts again.
static int ChallengeProgress() {
	int sum = 0;
	for (const Challenge& challenge : ChallengesManager::instance->challenges)
		sum += challenge.currentValue;
	return sum;
}

// Only tickets held by active thieves count, so the number falls again when such a thief is gone.
static int LootOnTheRun() {
	int pieces = 0;
	for (const Ref<ThiefController>& thief : ThiefManager::instance->activeThieves)
		pieces += int(thief->stolenTickets.size());
	return pieces;
}

static void ADayOnTheBeach(benchmark::State& state) {
	for (auto _ : state) {
		// The seed is set before the world loads, so that random choices made while loading depend
		// on it too.
		SeedRandom(unsigned(state.range(1)));
		World world(PROJECT "/content");
		PlayedFarm game(world, "beach-busy", "maps/beach");
		Provider provider;
		Swimmers swimmers;
		int second = 0;
		LongDay day;
		// Challenges are negated, so that a payout is a rise, as a served customer is elsewhere:
		// progress that falls from 12 to 2 goes from -12 to -2. Some functions hold references to
		// the provider and the swimmers, which therefore have to outlive the day.
		day.causes = {
			{"motel", [] { return RoomManager::instance->motelData->servedCustomers; }},
			{"supermarket", [] { return SuperStoreManager::instance->storeData->servedCustomerCount; }},
			{"gas station", [] { return GasStationManager::instance->gasData->servedCustomers; }},
			{"car wash", [] { return CarWasherManager::instance->carWasherSaveableData->servedCustomers; }},
			{"pool", [&] { return swimmers.CountPaid(); }},
			{"gym", [] { return GymManager::instance->gymSaveableData->customerServedCount; }},
			{"laundry", [] { return LaundaryManager::instance->laundarySaveableData->customerServed; }},
			{"cafe", [] { return CafeManager::instance->cafeSaveableData->totalServedCustomers; }},
			{"challenges", [] { return -ChallengeProgress(); }},
			{"thieves", LootOnTheRun},
			{"fuel", [&] { return provider.fuelOrders; }},
			{"groceries", [&] { return provider.foodOrders; }},
		};
		day.everyMinute = [&] { provider.BringGoods(); };
		// Pieces are compared in each call, but the books, which need a search through the whole
		// scene, only in every 60th.
		day.countFaults = [&] { return provider.CountFaults() + (++second % 60 == 0 ? CountFaultsInBooks() : 0); };
		day.Play(state, world);
	}
}
BENCHMARK(ADayOnTheBeach)->ArgNames({"hours", "seed"})->ArgsProduct({{1, 24}, {1, 2, 3}})->Unit(benchmark::kSecond)->Iterations(1);
