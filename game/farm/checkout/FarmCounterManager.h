#pragma once
#include "game/FutureManager.h"

// Still to come: the market's checkout counters.
class FarmCounterManager : public FutureManager<FarmCounterManager> {
public:
	int playerAtFarmCounterId = -1;
	void LeaveCashCounter(int) {}
	void OnUpdateLevel() {}
};
