#pragma once
#include "game/staff/Carrier.h"

class LaundaryBucket;

// A worker who carries baskets: the base of the laundryman and the laundry's receptionist.
class LaundryWorker : public Carrier {
protected:
	Routine Fetch(); // walks to the basket and takes it

	Ref<LaundaryBucket> currentBucketRef;
};
