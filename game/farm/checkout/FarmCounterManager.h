#pragma once
#include "game/FutureManager.h"

// Still to come: the market's checkout counters.
class FarmCounterManager : public FutureManager<FarmCounterManager> {
public:
	void OnUpdateLevel() {}
};
