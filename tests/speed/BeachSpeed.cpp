// The beach with all its businesses open and somebody at every workplace: what a step costs, and how a long day goes.

#include "engine/core/Random.h"
#include "game/business/Arrivals.h"
#include "game/business/Customers.h"
#include "game/business/RoadVehicle.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/machines/CafeMachine.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/DeskWorker.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/LongRun.h"

#include <benchmark/benchmark.h>

#include <cstdio>
#include <random>
#include <set>

static void HireEverybody() {
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	for (int dept = 0; dept < int(staff->departments.size()); dept++)
		while (staff->CanPurchaseEmployee(dept))
			staff->SpawnPermanentEmployee(dept);
}

// What the player does for them: orders fuel and groceries, and brings food to the kitchen.
static void BringGoods() {
	const Ref<GasStationManager> station = GasStationManager::instance;
	if (station->gasData->reserveGas < 500 && !station->IsAlreadyFuelOrdered())
		station->FillTank();
	for (const Ref<CafeMachine>& machine : CafeManager::instance->Furniture<CafeMachine>())
		for (const Ref<CafeMachineContainer>& container : machine->machineContainers)
			if (container->takesCrates && container->Count() < 2)
				container->Fill(4);
	const Ref<BoxManager> boxes = BoxManager::instance;
	if (boxes->spawnedBoxes.size() < 4)
		for (int fruit = 0; fruit < 4; fruit++)
			boxes->StartSpawnBoxes({{GameManager::instance->GetItem(CategoryName::Food, 0, fruit), 1}});
}

// Counts who came and went, and finds whoever stays or stands about for too long.
class Watchman {
public:
	int stuck = 0;

	void Look() {
		for (auto& [thing, known] : seen)
			known.isHere = false;
		for (const Ref<Customers>& person : Scene()->FindAllBelow<Customers>())
			Look(*person, ToText(int(person->visit)), person->visit == Customers::Visit::AtCounter ? longestAtCounter : longestRest);
		for (const Ref<RoadVehicle>& car : Scene()->FindAllBelow<RoadVehicle>())
			Look(*car, car->isDriving ? "driving" : "standing", longestRest);
		for (const Ref<SceneObject>& object : EmployeeManager::instance->spawnedEmployees) {
			const Ref<Employee> worker = object->Find<Employee>();
			const bool mayStand = worker->employeestate == Employeestate::Waiting || worker.As<DeskWorker>();
			Look(*worker, ToText(worker->employeestate), mayStand ? 1e9 : longestRest);
		}
		std::erase_if(seen, [this](const auto& entry) {
			if (!entry.second.isHere)
				gone[entry.second.kind]++;
			return !entry.second.isHere;
		});
	}
	std::string Tell() {
		std::string line;
		for (const auto& [kind, count] : std::exchange(gone, {}))
			line += Format(" {0} {1}", count, kind);
		return line;
	}

private:
	static constexpr double longestRest = 600, longestAtCounter = 180; // seconds
	struct Seen {
		std::string kind;
		Vec3 place;
		double time;
		bool isReported = false, isHere = true;
	};

	void Look(Behaviour& who, const std::string& state, double patience) {
		const Vec3 place = who.Object()->Position();
		Seen& last = seen.try_emplace(who.Object(), Seen{ReadableName(typeid(who)), place, GameTime()}).first->second;
		last.isHere = true;
		if (Distance(place, last.place) > 0.3f)
			last = {last.kind, place, GameTime()};
		if (GameTime() - last.time < patience || last.isReported)
			return;
		last.isReported = true;
		stuck++;
		std::printf("  %s, %s, has stood at %.1f %.1f %.1f since %.0f\n", who.Title().c_str(), state.c_str(), place.x, place.y, place.z, last.time);
	}
	std::map<Ref<SceneObject>, Seen> seen;
	std::map<std::string, int> gone;
};

// Every saved thing is there, and only once; nothing stands in a place of the shop that is taken.
static int CountFaultsInBooks() {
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

static void ADayOnTheBeach(benchmark::State& state) {
	const int hours = int(state.range(0));
	for (auto _ : state) {
		SeedRandom(std::random_device()());
		World world(PROJECT "/content");
		PlayedFarm game(world, "beach-busy", "maps/beach");
		HireEverybody();
		Watchman watchman;
		const int& money = PlayerDataManager::instance->playerData->playerCoin;
		int faults = 0;
		double early = 0, spent = 0, longest = 0;
		for (int second = 0; second < hours * 3600; second++) {
			if (second % 60 == 0)
				BringGoods();
			if (second % 5 == 0)
				watchman.Look();
			for (int i = 0; i < 20; i++) {
				const double begin = OwnMilliseconds();
				world.Frame(0.05);
				const double step = OwnMilliseconds() - begin;
				spent += step;
				longest = std::max(longest, step);
			}
			if (second == 1800)
				early = Megabytes();
			if (second % 600 == 599) {
				faults += CountFaultsInBooks();
				std::printf("minute %d: %d money, %d stuck, %.2f ms a step, the longest %.0f, %.0f MB;%s\n", second / 60 + 1, money, watchman.stuck, spent / 600 / 20, longest, Megabytes(), watchman.Tell().c_str());
				std::fflush(stdout);
				spent = longest = 0;
			}
		}
		state.counters["stuck"] = watchman.stuck;
		state.counters["faults in the books"] = faults;
		state.counters["MB more than after half an hour"] = Megabytes() - early;
	}
}
BENCHMARK(ADayOnTheBeach)->ArgName("hours")->Arg(1)->Arg(24)->Unit(benchmark::kSecond)->Iterations(1);
