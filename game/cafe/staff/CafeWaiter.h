#pragma once
#include "game/cafe/staff/KitchenWorker.h"

class CafeTray;

// Carries finished orders from the machines to the delivery counter.
class CafeWaiter : public KitchenWorker {
public:
	void OnDutyEnded() override;

protected:
	void LookForWork() override;

private:
	Routine Deliver(Ref<CafeTray> tray, int slot);
};
