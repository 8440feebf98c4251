#pragma once
#include "engine/core/World.h"
#include "game/farm/hub/FarmRecords.h"
#include "game/farm/tanks/AnimalTank.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <fstream>
#include <functional>

// Functions that several benchmarks use.

inline void FillTanks() {
	for (const Ref<AnimalTank>& tank : Scene()->FindAllBelow<AnimalTank>())
		tank->slotData->filledValue = tank->currentAmount = tank->maxCapacity;
}

// Returns the processor time of this thread. Other programs may use the same core, and don't count.
inline double OwnMilliseconds() {
	timespec time;
	clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
	return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// Measures the average and the longest frame of the game, without its drawing.
inline void MeasureFrames(benchmark::State& state, World& world, const std::function<void()>& afterEach = nullptr) {
	double longest = 0;
	for (auto _ : state) {
		const double begin = OwnMilliseconds();
		world.Frame(0.02);
		longest = std::max(longest, OwnMilliseconds() - begin);
		if (afterEach) {
			state.PauseTiming();
			afterEach();
			state.ResumeTiming();
		}
	}
	state.counters["longest"] = longest;
}

inline double Megabytes() {
	std::ifstream file("/proc/self/statm");
	double all = 0, resident = 0;
	file >> all >> resident;
	return resident * 4096 / 1e6;
}
