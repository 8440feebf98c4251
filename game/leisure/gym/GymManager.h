#pragma once
#include "game/FutureManager.h"

// Still to come: the gym.
class GymManager : public FutureManager<GymManager> {
public:
	Routine InitializeGymData() { co_return; }
};
