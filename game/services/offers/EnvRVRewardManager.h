#pragma once
#include "game/FutureManager.h"

// Still to come: chests in the world that open for an ad.
class EnvRVRewardManager : public FutureManager<EnvRVRewardManager> {
public:
	Routine InitializeData() { co_return; }
};
