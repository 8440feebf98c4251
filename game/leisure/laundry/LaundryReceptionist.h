#pragma once
#include "game/leisure/laundry/LaundryWorker.h"

// Fetches the clean clothes of the customer who waits at the counter.
class LaundryReceptionist : public LaundryWorker {
protected:
	void LookForWork() override;
	Routine Job() override;
};
