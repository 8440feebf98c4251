// What a frame costs without its drawing when all pens are full and the market is crowded: thirty customers, of whom some are always on the way.

#include "game/business/CounterQueue.h"
#include "game/business/UnlockSign.h"
#include "game/farm/checkout/FarmCounter.h"
#include "game/farm/checkout/FarmCounterManager.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/market/FarmCustomerManager.h"
#include "game/farm/milk/CraftedItemManager.h"
#include "tests/PlayedFarm.h"

#include <benchmark/benchmark.h>

static Ref<CustomerRack> PlaceRack(const std::string& place) {
	const Ref<CustomerRack> rack = PlayedFarm::NewItem(CategoryName::Furniture, 5, 0)->Find<CustomerRack>();
	rack->OnSpawnInitialRack(FarmCounterManager::instance->Object()->Parent()->Child("racks/" + place));
	return rack;
}

static void Restock(const std::vector<Ref<CustomerRack>>& racks) {
	for (const Ref<CustomerRack>& rack : racks)
		while (rack->GetRemainingPlaceCount() > 0)
			rack->PlaceItemByEmployee(Spawn(CraftedItemManager::instance->GetPrefabByCustomerItemType(CustomerItemType::CowMilkBottle)));
}

static void RunMarket(benchmark::State& state) {
	constexpr int customers = 30;
	World world(PROJECT "/content");
	PlayedFarm farm(world, "full-farm"); // every pen is full, too
	SeedRandom(1);
	const std::vector<Ref<CustomerRack>> racks = {PlaceRack("rack0"), PlaceRack("rack1"), PlaceRack("rack2")};
	const std::vector<Ref<FarmCounter>> counters = FarmCounterManager::instance->countersData;
	for (const Ref<FarmCounter>& counter : counters) {
		counter->lock->Unlock();
		for (int place = counter->queue->Object()->ChildCount(); place < customers / int(counters.size()); place++) { // longer than in the game
			const Ref<SceneObject> point = NewObject("place", counter->queue->Object());
			point->SetLocalPosition({-0.6f * float(place % 2), 0, 0.7f * float(place)});
			counter->queue->places.push_back({point, none});
		}
	}
	const Ref<FarmCustomerManager> manager = FarmCustomerManager::instance;
	manager->appproxCustomerSpawnDelay = manager->retryDelay = 0.5f;
	Restock(racks);
	farm.RunUntil([&] { return int(manager->activeCustomers.size()) >= customers; }, 120);

	int frame = 0;
	for (auto _ : state) {
		world.Frame(0.02);
		if (++frame % 25 == 0) {
			state.PauseTiming();
			counters[std::size_t(frame / 25) % counters.size()]->OnCashierInteract();
			Restock(racks);
			state.ResumeTiming();
		}
	}
	state.counters["customers"] = double(manager->activeCustomers.size());
}
BENCHMARK(RunMarket)->Unit(benchmark::kMillisecond)->Iterations(2000);
