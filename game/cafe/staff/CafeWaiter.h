#pragma once
#include "game/staff/Carrier.h"

class CafeTray;

// Carries finished orders from the machines to the delivery counter.
class CafeWaiter : public Carrier {
protected:
	void LookForWork() override;
	Routine Job() override;
	void OnJobEnd() override;

private:
	Ref<CafeTray> currentRecipeTrayRef;
	int currentDelieveryCounterIndex = -1;
};
