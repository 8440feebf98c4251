// Measures what the farm's workers cost, and looks for faults during long days.

#include "game/farm/eggs/EggCrate.h"
#include "game/farm/hub/FarmManager.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/scenario/player/Books.h"
#include "tests/speed/LongDay.h"
#include "tests/speed/LongRun.h"

#include <benchmark/benchmark.h>

// Does the player's part: brings new egg crates when there are few.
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

// Measures the average and the longest frame with full pens, a worker at every workplace, and customers.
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

// Plays long days, and checks in every frame that the books agree.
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
