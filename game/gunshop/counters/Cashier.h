#pragma once
#include "game/staff/TillCashier.h"

// Serves a counter of the gun shop. At the repair counter, a cashier only takes in as many broken toys as may be open orders.
class Cashier : public TillCashier {
protected:
	bool IsSomebodyThere() override;
};
