#pragma once
#include "game/staff/Carrier.h"

class BasketPlaces;
class LaundaryBucket;

// Carries baskets to the next machine and to the racks; those that are nearest to being done come first.
class Laundryman : public Carrier {
protected:
	void LookForWork() override;
	Routine Job() override;

private:
	bool TakeOn(Ref<LaundaryBucket> basket);

	Ref<LaundaryBucket> currentBucketRef;
	Ref<BasketPlaces> destination;
};
