#pragma once
#include "game/staff/TillCashier.h"

// Serves a counter of the gun shop. At the repair counter, a cashier accepts broken toys only until there are too many open orders.
class Cashier : public TillCashier {
protected:
	bool HasCustomerToServe() override;
};
