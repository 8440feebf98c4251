#pragma once
#include "engine/core/Behaviour.h"
#include "game/farm/hub/FarmRecords.h"
#include "game/farm/tanks/AnimalTank.h"

#include <ctime>
#include <fstream>

// For benchmarks that play for hours.

inline void FillTanks() {
	for (const Ref<AnimalTank>& tank : Scene()->FindAllBelow<AnimalTank>())
		tank->slotData->filledValue = tank->currentAmount = tank->maxCapacity;
}

// Of this thread: others may use the same core.
inline double OwnMilliseconds() {
	timespec time;
	clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
	return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

inline double Megabytes() {
	std::ifstream file("/proc/self/statm");
	double all = 0, resident = 0;
	file >> all >> resident;
	return resident * 4096 / 1e6;
}
