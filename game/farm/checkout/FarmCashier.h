#pragma once
#include "game/staff/TillCashier.h"

// Serves a checkout counter of the market. His workplace has the counter's number.
class FarmCashier : public TillCashier {
public:
	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;
};
