#pragma once
#include "game/FutureManager.h"

class ThiefController;

// Still to come: the farm's guards and their dog.
class FarmGuardManager : public FutureManager<FarmGuardManager> {
public:
	void EnableAllSecurityUponLevelReached() {}
	bool CanShowThiefBusterBtn() const { return false; }
	void AssignNearestThiefToGuard() {}
	void HandleThiefRemovedFromWorld(Ref<ThiefController>) {}
	void ThiefBusterRewardSuccess() {}
};
