#pragma once
#include "game/FutureManager.h"

// Still to come: sends thieves in waves, and knows what they took.
class ThiefManager : public FutureManager<ThiefManager> {
public:
	Routine InitializeThiefManager() { co_return; }
	bool HasRecoverableEscapedLoot() const { return false; }
	bool TheftMoneyRecoverSuccess() { return false; }
	void OPERATION(HideThiefInstructionPanel)() {}
};
