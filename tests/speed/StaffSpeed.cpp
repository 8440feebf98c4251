// What workers cost, and how they fare when nobody looks.

#include "engine/core/Time.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/hub/FarmManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/scenario/Books.h"
#include "tests/speed/Foreman.h"
#include "tests/speed/LongRun.h"

#include <benchmark/benchmark.h>

#include <cstdio>

// Every workplace has somebody for good.
static void HireEverybody() {
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	for (int dept = 0; dept < int(staff->departments.size()); dept++)
		while (staff->CanPurchaseEmployee(dept))
			staff->SpawnPermanentEmployee(dept);
}

// The player brings new crates when there are few.
static void BringCrates() {
	for (int kind = 0; kind < 4; kind++) {
		int count = 0;
		for (const Ref<SceneObject>& crate : FarmManager::instance->GetContainersOfType(FarmContainerType::EggCrate))
			count += crate && crate->Find<EggCrate>()->SubCatId == kind;
		for (; count < 4; count++) {
			const Ref<ItemDatabase> entry = GameManager::instance->GetItem(CategoryName::Packaging, kind, 0);
			const Ref<SceneObject> object = Spawn(entry.As<ISingleItemPrefabProvider>()->GetSingleItemPrefab());
			object->Activate();
			object->Find<ItemPickandPlace>()->BecomeItem(*entry);
			object->Find<EggCrate>()->GetItemUniqueId(); // registers it
		}
	}
}

// Full pens, somebody at every workplace, and customers for what they bring: the average and the longest step.
static void RunWorkers(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm farm(world, "full-farm");
	HireEverybody();
	for (int minute = 0; minute < 10; minute++) {
		FillTanks();
		BringCrates();
		farm.Run(60);
	}
	double longest = 0;
	for (auto _ : state) {
		const double begin = OwnMilliseconds();
		world.Frame(0.02);
		longest = std::max(longest, OwnMilliseconds() - begin);
	}
	state.counters["workers"] = EmployeeManager::instance->GetSpawnedEmployeeCount();
	state.counters["longest"] = longest;
}
BENCHMARK(RunWorkers)->Unit(benchmark::kMillisecond)->Iterations(3000);

// ---- a day at work

static int givenUp; // ways that led nowhere, by the log

// A day and a night of real time, with a line for each hour. Whoever moves his legs gets somewhere, whoever can't get there
// says so, and the books agree all the time.
static void ADayAtWork(benchmark::State& state) {
	const int hours = int(state.range(0));
	for (auto _ : state) {
		World world(PROJECT "/content");
		PlayedFarm farm(world, "full-farm");
		HireEverybody();
		givenUp = 0;
		SetLogListener([](LogLevel, const std::string& text) { givenUp += text.find("found no way") != text.npos || text.find("doesn't get to") != text.npos; });
		Foreman foreman;
		Books books("");
		books.Open();
		double early = 0;
		const int& money = PlayerDataManager::instance->playerData->playerCoin;
		const int before = money;
		for (int second = 0; second < hours * 3600; second++) {
			for (int i = 0; i < 20; i++) {
				world.Frame(0.05);
				books.Check(); // a fault ends the run
			}
			if (second % 60 == 0) {
				FillTanks();
				BringCrates();
			}
			if (second == 1800)
				early = Megabytes();
			if (TimeScale() > 0) // not during an ad
				foreman.Look();
			if (second % 3600 == 3599) {
				std::printf("hour %d: %d money, %d times gave up, %d s on the spot, %d s idle, %.0f MB\n", second / 3600 + 1, money, givenUp, foreman.onTheSpot, foreman.idle, Megabytes());
				std::fflush(stdout);
			}
		}
		SetLogListener(nullptr);
		state.counters["workers"] = EmployeeManager::instance->GetSpawnedEmployeeCount();
		state.counters["gave up"] = givenUp;
		state.counters["seconds on the spot"] = foreman.onTheSpot;
		state.counters["seconds idle"] = foreman.idle;
		state.counters["money"] = money - before;
		state.counters["MB more than after half an hour"] = Megabytes() - early;
	}
}
BENCHMARK(ADayAtWork)->ArgName("hours")->Arg(1)->Arg(24)->Unit(benchmark::kSecond)->Iterations(1);
