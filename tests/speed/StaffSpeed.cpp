// What workers cost, and how they fare when nobody looks.

#include "game/farm/eggs/EggCrate.h"
#include "game/farm/hub/FarmManager.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/scenario/player/Books.h"
#include "tests/speed/LongDay.h"
#include "tests/speed/LongRun.h"

#include <benchmark/benchmark.h>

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
	MeasureFrames(state, world);
	state.counters["workers"] = EmployeeManager::instance->GetSpawnedEmployeeCount();
}
BENCHMARK(RunWorkers)->Unit(benchmark::kMillisecond)->Iterations(3000);

// The books agree in every frame.
static void ADayAtWork(benchmark::State& state) {
	for (auto _ : state) {
		World world(PROJECT "/content");
		PlayedFarm farm(world, "full-farm");
		Books books("");
		books.Open();
		LongDay day;
		day.everyFrame = [&] { books.Check(); };
		day.everyMinute = [] {
			FillTanks();
			BringCrates();
		};
		day.Play(state, world);
	}
}
BENCHMARK(ADayAtWork)->ArgName("hours")->Arg(1)->Arg(24)->Unit(benchmark::kSecond)->Iterations(1);
