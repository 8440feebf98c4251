#pragma once
#include "game/FutureManager.h"

// Still to come: opens workplaces to restockers, and lends one for an ad.
class StoreRestockerManager : public FutureManager<StoreRestockerManager> {
public:
	void EnableAllStoreRestockerUponRequiredLevelReached() {}
	void EnableRestockerRV() {}
};
