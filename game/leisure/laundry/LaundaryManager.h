#pragma once
#include "game/FutureManager.h"

// Still to come: the laundry.
class LaundaryManager : public FutureManager<LaundaryManager> {
public:
	Routine InitializeLaundaryData() { co_return; }
};
