#pragma once
#include "game/FutureManager.h"

// Still to come: the farm's guards and their dog.
class FarmGuardManager : public FutureManager<FarmGuardManager> {
public:
	void EnableAllSecurityUponLevelReached() {}
	void ThiefBusterRewardSuccess() {}
};
