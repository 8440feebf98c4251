#pragma once
#include "game/staff/Carrier.h"

class CafeTray;

// Carries finished orders from the machines to the delivery counter, and burgers that nobody has ordered when they are in the
// way of others.
class CafeWaiter : public Carrier {
protected:
	void LookForWork() override;
	Routine Job() override;
	void OnJobEnd() override;

private:
	static Ref<CafeTray> FindTrayInTheWay();

	Ref<CafeTray> currentRecipeTrayRef;
	int currentDelieveryCounterIndex = -1;
};
