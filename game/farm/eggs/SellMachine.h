#pragma once
#include "game/FutureManager.h"

// Still to come: takes crates and pays for the eggs in them.
class SellMachine : public FutureManager<SellMachine> {
public:
	void EnableOutlineOfSellBtn() {}
};
