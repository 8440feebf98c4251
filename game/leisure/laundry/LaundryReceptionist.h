#pragma once
#include "game/leisure/laundry/LaundryWorker.h"

// Fetches the basket of whoever stands at the counter.
class LaundryReceptionist : public LaundryWorker {
protected:
	void LookForWork() override;
	Routine Job() override;
};
