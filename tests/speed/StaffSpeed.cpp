// What workers cost, and how they fare when nobody looks.

#include "engine/core/Time.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/hub/FarmManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/LongRun.h"

#include <benchmark/benchmark.h>


// Every workplace has somebody for good.
static void HireEverybody() {
	const Ref<EmployeeManager> staff = EmployeeManager::Instance;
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
			object->Find<EggCrate>()->OnSpawnSavedItem(FarmManager::instance->AddRackItem(entry, object, New<RackItemSaveData>(), FarmContainerType::EggCrate));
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
	state.counters["workers"] = EmployeeManager::Instance->GetSpawnedEmployeeCount();
	state.counters["longest"] = longest;
}
BENCHMARK(RunWorkers)->Unit(benchmark::kMillisecond)->Iterations(3000);

static int givenUp; // ways that led nowhere, by the log

// A day and a night of real time. Whoever moves his legs gets somewhere, and whoever can't get there says so.
static void ADayAtWork(benchmark::State& state) {
	const int hours = int(state.range(0));
	for (auto _ : state) {
		World world(PROJECT "/content");
		PlayedFarm farm(world, "full-farm");
		HireEverybody();
		givenUp = 0;
		SetLogListener([](LogLevel, const std::string& text) { givenUp += text.find("found no way") != text.npos || text.find("doesn't get to") != text.npos; });
		struct Seen { Vec3 place; int seconds = 0; };
		std::map<Ref<SceneObject>, Seen> seen;
		int onTheSpot = 0;
		double early = 0;
		const int money = PlayerDataManager::instance->playerData->playerCoin;
		for (int second = 0; second < hours * 3600; second++) {
			for (int i = 0; i < 20; i++)
				world.Frame(0.05);
			if (second % 60 == 0) {
				FillTanks();
				BringCrates();
			}
			if (second == 1800)
				early = Megabytes();
			if (TimeScale() == 0) // an ad
				continue;
			for (const Ref<SceneObject>& worker : EmployeeManager::Instance->spawnedEmployees) {
				const std::string pose = worker->Find<Animator>()->State();
				const bool walks = worker->Find<NavAgent>()->IsEnabled() && (pose == "walk" || pose == "carry");
				Seen& last = seen[worker];
				last.seconds = walks && Distance(last.place, worker->Position()) < 0.05f ? last.seconds + 1 : 0;
				last.place = worker->Position();
				onTheSpot += last.seconds > 1; // one may be about to set out
			}
		}
		SetLogListener(nullptr);
		state.counters["workers"] = EmployeeManager::Instance->GetSpawnedEmployeeCount();
		state.counters["gave up"] = givenUp;
		state.counters["seconds on the spot"] = onTheSpot;
		state.counters["money"] = PlayerDataManager::instance->playerData->playerCoin - money;
		state.counters["MB more than after half an hour"] = Megabytes() - early;
	}
}
BENCHMARK(ADayAtWork)->ArgName("hours")->Arg(1)->Arg(24)->Unit(benchmark::kSecond)->Iterations(1);
