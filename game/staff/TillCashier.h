#pragma once
#include "game/staff/DeskWorker.h"

class Till;

// Serves a till: scans one thing after another, and then takes the money.
class TillCashier : public DeskWorker {
public:
	void ResetCashierState() { BackToWaiting(); }

protected:
	bool HasCustomerToServe() override;
	bool ServeNext() override;
	Ref<Till> OwnTill() const;
};
