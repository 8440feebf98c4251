#pragma once
#include "game/FutureManager.h"

// Still to come: opens workplaces to the beach's guards, and lends one for an ad.
class SecurityGuardManager : public FutureManager<SecurityGuardManager> {
public:
	void EnableAllSceuritysUponRequiredLevelReached() {}
	void EnableSecurityGuardsRV() {}
};
