#pragma once
#include "game/staff/Carrier.h"

class LaundaryBucket;

// Fetches the basket of whoever stands at the counter.
class LaundryReceptionist : public Carrier {
protected:
	void LookForWork() override;
	Routine Job() override;

private:
	Ref<LaundaryBucket> currentBucketRef;
};
