#pragma once
#include "game/staff/DeskWorker.h"

class Till;

// Serves a till: scans one thing after another, and then takes the money.
class TillCashier : public DeskWorker {
public:
	void ResetCashierState() { BackToWaiting(); }

protected:
	virtual bool MayServe() { return true; } // the customer who is there
	bool IsSomebodyThere() override;
	bool ServeNext() override;

private:
	Ref<Till> OwnTill() const;
};
