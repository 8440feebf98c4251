/*
 * Plays the given hours in steps of a twentieth of a second and watches the game from several
 * sides. After each step the ledger looks at the money, each second the books and the workers are
 * checked, and every five seconds the watchman looks. Costs are gathered for ten minutes, printed
 * and then added to a total, from which the final counters are set.
 */
#include "tests/speed/LongDay.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/staff/EmployeeManager.h"
#include "tests/speed/Foreman.h"
#include "tests/speed/LongRun.h"
#include "tests/speed/Watchman.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdio>

// The loop ends only because each hire uses up something that CanPurchaseEmployee() checks.
void HireEverybody() {
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	for (int dept = 0; dept < int(staff->departments.size()); dept++)
		while (staff->CanPurchaseEmployee(dept))
			staff->SpawnPermanentEmployee(dept);
}

// Static, so that the callbacks need no reference to a local variable of Play(). Play() resets
// both.
static int saves, givenUp; // givenUp: how often the log says that somebody found no way

void LongDay::Play(benchmark::State& state, World& world) const {
	constexpr int stepsInASecond = 20, secondsInALine = 600;
	HireEverybody();
	Watchman watchman;
	Foreman foreman;
	Ledger ledger(causes);
	const auto look = [&] {
		if (!causes.empty())
			ledger.Look();
	};
	saves = givenUp = 0;
	SetLogListener([](LogLevel, const std::string& text) { givenUp += text.find("found no way") != text.npos || text.find("doesn't get to") != text.npos; });
	PlayServicesManager::instance->onSaved.Subscribe({PlayServicesManager::instance, [] { saves++; }});
	int faults = 0;
	double early = 0, all = 0, spent = 0, longest = 0, longestSave = 0;
	const int seconds = int(state.range(0)) * 3600;
	for (int second = 0; second < seconds; second++) {
		if (second % 60 == 0) {
			everyMinute();
			// Books what the help changed by itself, so that it doesn't mix with the next frame.
			look();
		}
		for (int i = 0; i < stepsInASecond; i++) {
			const int savesBefore = saves;
			const double begin = OwnMilliseconds();
			world.Frame(1.0f / stepsInASecond);
			const double step = OwnMilliseconds() - begin;
			spent += step;
			// A frame with a save goes into its own record, or saves would hide the longest
			// ordinary frame.
			double& record = saves > savesBefore ? longestSave : longest;
			record = std::max(record, step);
			look();
			everyFrame();
		}
		faults += countFaults();
		if (TimeScale() > 0) // not during an ad
			foreman.Look();
		if (second % 5 == 0)
			watchman.Look();
		if (second == 1800)
			early = Megabytes();
		// True at seconds 599, 1199 and so on, which print as minutes 10 and 20. Whole hours end
		// on such a second, so no time is missing from the total.
		if (second % secondsInALine == secondsInALine - 1) {
			std::printf("minute %d: %d money, %d stuck, %d s idle, %d times gave up, %.2f ms a step, the longest %.0f, with a save %.0f, %.0f MB;%s\n", second / 60 + 1, PlayerDataManager::instance->playerData->playerCoin,
				watchman.stuck, foreman.idle, givenUp, spent / secondsInALine / stepsInASecond, longest, longestSave, Megabytes(), watchman.Tell().c_str());
			std::fflush(stdout);
			all += spent;
			spent = longest = longestSave = 0;
		}
	}
	SetLogListener(nullptr);
	if (!causes.empty())
		ledger.Print();
	state.counters["gave up"] = givenUp;
	state.counters["stuck"] = watchman.stuck;
	state.counters["seconds on the spot"] = foreman.onTheSpot;
	state.counters["seconds idle"] = foreman.idle;
	state.counters["unexplained money"] = ledger.unexplained;
	state.counters["faults in the books"] = faults;
	state.counters["ms a step"] = all / seconds / stepsInASecond;
	state.counters["MB more than after half an hour"] = Megabytes() - early;
}
