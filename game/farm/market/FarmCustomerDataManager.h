#pragma once
#include "game/FutureManager.h"

// Still to come: the market's racks, what is on them, and its customers.
class FarmCustomerDataManager : public FutureManager<FarmCustomerDataManager> {
public:
	Routine InitializeData() { co_return; }
};
