#pragma once
#include "game/FutureManager.h"
#include "game/gunshop/repair/GunRepairOrder.h"

// Still to come: the screens of the repair counter and of the repair tables.
class GunsRepairUI : public FutureManager<GunsRepairUI> {
public:
	void DisplayRepairOrder(Shared<CustomerRepairOrder>) {}
	void OnLeaveCounterDisableRepairPanel() {}
};
