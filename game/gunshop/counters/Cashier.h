#pragma once
#include "game/staff/TillCashier.h"

// Serves a counter of the gun shop: the one with the number of his workplace.
class Cashier : public TillCashier {
public:
	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;

protected:
	Ref<Till> FindTill() const override;
};
