#pragma once
#include "tests/speed/Ledger.h"

namespace benchmark { class State; }
class World;

// Hours of play with somebody at every workplace, watched all the time, with a line for every ten minutes. The counters tell what
// should be 0: visitors, cars and workers who are stuck, workers who leave work undone, money that nothing explains, other faults
// in the books. Besides, how often somebody gave up a way, what a step and a save cost, and memory.
struct LongDay {
	std::vector<Ledger::Cause> causes;               // of the player's money; none: the map's own books see to it
	std::function<void()> everyMinute = [] {};       // what the player does for his people
	std::function<void()> everyFrame = [] {};        // further checks, which end the run when they fail
	std::function<int()> countFaults = [] { return 0; }; // in the map's own books, every second

	void Play(benchmark::State& state, World& world) const;
};

void HireEverybody(); // for good
