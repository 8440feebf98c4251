#pragma once
#include "game/FutureManager.h"

// Still to come: opens workplaces to cleaners, and lends one for an ad.
class CleanerManager : public FutureManager<CleanerManager> {
public:
	void EnableAllCleanersUponRequiredLevelReached() {}
	void EnableClanersRV() {}
};
