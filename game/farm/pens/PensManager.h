#pragma once
#include "game/FutureManager.h"

// Still to come: all pens, bought or not.
class PensManager : public FutureManager<PensManager> {
public:
	void CheckAllPenLocksStatus() {}
};
