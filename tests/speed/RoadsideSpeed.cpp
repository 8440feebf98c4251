// Gas station, car wash and pool, all open, with an attendant at each pump.

#include "game/business/CounterQueue.h"
#include "game/roadside/gas/FuelMachine.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/LongRun.h"

#include <benchmark/benchmark.h>

static void HireAttendants() {
	for (int pump = 0; pump < 4; pump++)
		EmployeeManager::instance->SpawnNewEmployee(2, 1, pump, 1'000'000);
}

// A frame without its drawing.
static void RunRoadside(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "beach-roadside", "maps/beach");
	HireAttendants();
	game.Run(60);
	double longest = 0;
	for (auto _ : state) {
		const double begin = OwnMilliseconds();
		world.Frame(0.02);
		longest = std::max(longest, OwnMilliseconds() - begin);
	}
	state.counters["longest"] = longest;
}
BENCHMARK(RunRoadside)->Unit(benchmark::kMillisecond)->Iterations(3000);

// Hours of play: how many cars each hour are filled up. Fewer each time would mean that something got stuck.
static void SellFuelForHours(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "beach-roadside", "maps/beach");
	HireAttendants();
	GasStationData& books = *GasStationManager::instance->gasData;
	for (auto _ : state) {
		const int before = books.servedCustomers;
		for (int frame = 0; frame < 3600 * 20; frame++) {
			if (books.reserveGas < 100 && !GasStationManager::instance->IsAlreadyFuelOrdered())
				GasStationManager::instance->FillTank();
			world.Frame(0.05);
		}
		state.counters["hour " + std::to_string(state.counters.size() + 1)] = books.servedCustomers - before;
	}
	state.counters["MB"] = Megabytes();
}
BENCHMARK(SellFuelForHours)->Unit(benchmark::kSecond)->Iterations(3);
