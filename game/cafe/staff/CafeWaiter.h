#pragma once
#include "game/staff/Carrier.h"

class CafeTray;

// Carries finished orders from the machines to the delivery counter. Burgers that nobody has ordered are carried there only if a machine
// has no free place left.
class CafeWaiter : public Carrier {
protected:
	void LookForWork() override;
	Routine Job() override;
	void OnJobEnd() override;

private:
	Ref<CafeTray> FindTrayInTheWay() const;

	Ref<CafeTray> currentRecipeTrayRef;
	int currentDelieveryCounterIndex = -1;
};
