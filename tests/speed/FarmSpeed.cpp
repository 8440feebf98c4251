// Measures a frame of the game without its drawing, on the usual farm and with many things on it.

#include "tests/PlayedFarm.h"

#include <benchmark/benchmark.h>

static void RunFarm(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm farm(world);
	for (int i = 0; i < state.range(0); i++) {
		const Ref<ItemPickandPlace> item = PlayedFarm::NewItem(CategoryName::Furniture, i % 3, 0);
		item->Object()->SetPosition({float(i % 25) * 2.2f - 27, 0, float(i / 25) * 2.2f - 20});
		item->SetDefaultValues();
		item->ResetDynamicItemColliders(true, true);
	}
	farm.Run(2);
	for (auto _ : state)
		world.Frame(0.02);
}
BENCHMARK(RunFarm)->ArgName("things")->Arg(0)->Arg(500)->Unit(benchmark::kMillisecond)->Iterations(1000);
