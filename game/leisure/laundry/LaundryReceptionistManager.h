#pragma once
#include "game/FutureManager.h"

// Still to come: opens workplaces to laundry receptionists, and lends one for an ad.
class LaundryReceptionistManager : public FutureManager<LaundryReceptionistManager> {
public:
	void EnableAllLaundryReceptionistUponRequiredLevelReached() {}
	void EnableLaundryReceptionistRV() {}
};
