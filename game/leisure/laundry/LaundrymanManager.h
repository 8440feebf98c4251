#pragma once
#include "game/FutureManager.h"

// Still to come: opens workplaces to laundrymen, and lends one for an ad.
class LaundrymanManager : public FutureManager<LaundrymanManager> {
public:
	void EnableAllLaundrymanUponRequiredLevelReached() {}
	void EnableLaundrymanRV() {}
};
