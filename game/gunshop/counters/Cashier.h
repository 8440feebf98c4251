#pragma once
#include "game/staff/TillCashier.h"

// Serves a counter of the gun shop. He takes in no more broken toys than can lie there.
class Cashier : public TillCashier {
protected:
	bool IsSomebodyThere() override;
};
