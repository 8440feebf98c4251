// The beach with all its businesses open and somebody at every workplace: what a step costs, and how a long day goes.

#include "game/business/Arrivals.h"
#include "game/business/Customers.h"
#include "game/business/RoadVehicle.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/machines/CafeMachine.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/LongRun.h"

#include <benchmark/benchmark.h>

#include <cstdio>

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

// Finds whoever stands about for too long.
class Watchman {
public:
	int stuck = 0;

	void Look() {
		for (const Ref<Customers>& person : Scene()->FindAllBelow<Customers>())
			Look(person->Object(), ToText(int(person->visit)));
		for (const Ref<RoadVehicle>& car : Scene()->FindAllBelow<RoadVehicle>())
			Look(car->Object(), car->isDriving ? "driving" : "standing");
		for (const Ref<SceneObject>& worker : EmployeeManager::instance->spawnedEmployees)
			if (worker->Find<Employee>()->employeestate != Employeestate::Waiting)
				Look(worker, ToText(worker->Find<Employee>()->employeestate));
			else
				seen.erase(worker);
	}

private:
	static constexpr double longestRest = 600;
	struct Seen {
		Vec3 place;
		double time;
		bool isReported = false;
	};

	void Look(Ref<SceneObject> thing, const std::string& state) {
		const Vec3 place = thing->Position();
		Seen& last = seen.try_emplace(thing, Seen{place, GameTime()}).first->second;
		if (Distance(place, last.place) > 0.3f)
			last = {place, GameTime()};
		if (GameTime() - last.time < longestRest || last.isReported)
			return;
		last.isReported = true;
		stuck++;
		std::printf("  %s, %s, has stood at %.1f %.1f %.1f since %.0f\n", thing->name.c_str(), state.c_str(), place.x, place.y, place.z, last.time);
	}
	std::map<Ref<SceneObject>, Seen> seen;
};

static void ADayOnTheBeach(benchmark::State& state) {
	const int hours = int(state.range(0));
	for (auto _ : state) {
		World world(PROJECT "/content");
		PlayedFarm game(world, "beach-busy", "maps/beach");
		HireEverybody();
		Watchman watchman;
		const int& money = PlayerDataManager::instance->playerData->playerCoin;
		double early = 0, spent = 0, longest = 0;
		for (int second = 0; second < hours * 3600; second++) {
			if (second % 60 == 0) {
				BringGoods();
				watchman.Look();
			}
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
				std::printf("minute %d: %d money, %d stuck, %.2f ms a step, the longest %.0f, %.0f MB\n", second / 60 + 1, money, watchman.stuck, spent / 600 / 20, longest, Megabytes());
				std::fflush(stdout);
				spent = longest = 0;
			}
		}
		state.counters["stuck"] = watchman.stuck;
		state.counters["MB more than after half an hour"] = Megabytes() - early;
	}
}
BENCHMARK(ADayOnTheBeach)->ArgName("hours")->Arg(1)->Arg(24)->Unit(benchmark::kSecond)->Iterations(1);
