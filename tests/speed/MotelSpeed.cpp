// What a frame costs at a full motel, without its drawing: eight guests with their cars leave, new ones come, three cleaners work.

#include "tests/PlayedFarm.h"

#include <benchmark/benchmark.h>

static void RunMotel(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "beach-full", "maps/beach");
	game.Run(5);
	for (auto _ : state)
		world.Frame(0.02);
}
BENCHMARK(RunMotel)->Unit(benchmark::kMillisecond)->Iterations(1500);
