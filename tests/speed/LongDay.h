#pragma once
#include "tests/speed/Ledger.h"

namespace benchmark { class State; }
class World;

// Plays for hours with a worker at every workplace, and prints a line for every ten minutes. These counters should be 0: visitors,
// cars and workers who are stuck, workers who leave work undone, changes of money without a cause, and other faults in the books.
// Other counters tell how often somebody gave up a way, and what frames, saves and memory cost.
struct LongDay {
	std::vector<Ledger::Cause> causes;               // of changes of the player's money; empty: the map checks its money itself
	std::function<void()> everyMinute = [] {};       // does the player's part for the workers
	std::function<void()> everyFrame = [] {};        // more checks, which end the run if they fail
	std::function<int()> countFaults = [] { return 0; }; // checks the map's own books every second

	void Play(benchmark::State& state, World& world) const;
};

void HireEverybody(); // permanently, not for some days
