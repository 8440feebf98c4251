#pragma once
#include "game/FutureManager.h"
#include "game/gunshop/repair/GunRepairOrder.h"

// Still to come: knows and saves all guns that were brought for repair, and the player's spare parts.
class GunsManager : public FutureManager<GunsManager> {
public:
	Routine InitializeRepairGunsData() { co_return; }
	Shared<CustomerRepairOrder> CreateCustomerOrder() { return none; } // and its gun
	bool CanAcceptOrder() const { return false; } // five at most are open
	void ShowRepairGunTutorial() {}
};
