#pragma once
#include "game/staff/TillCashier.h"

// A cashier at a checkout counter of the market. The workplace has the same number as the counter.
class FarmCashier : public TillCashier {
public:
	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;
};
