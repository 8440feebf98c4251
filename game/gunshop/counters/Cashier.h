#pragma once
#include "game/staff/TillCashier.h"

// Serves a counter of the gun shop. He takes in no more broken toys than can lie there, and then rather serves a till that nobody else serves.
class Cashier : public TillCashier {
protected:
	void LookForWork() override;
	bool IsSomebodyThere() override;

private:
	bool IsFull() const; // of broken toys
};
