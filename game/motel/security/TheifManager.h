#pragma once
#include "game/FutureManager.h"

// Still to come: sends thieves to the beach's businesses.
class TheifManager : public FutureManager<TheifManager> {
public:
	void InitilizeTheifManager() {}
	void ReturnStolenMoney() {} // of the last game
};
