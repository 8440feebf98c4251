#pragma once
#include "game/staff/Carrier.h"

class LaundaryBucket;

// What both trades of the laundry share: the basket in their hands.
class LaundryWorker : public Carrier {
protected:
	Routine Fetch(); // from wherever it is

	Ref<LaundaryBucket> currentBucketRef;
};
