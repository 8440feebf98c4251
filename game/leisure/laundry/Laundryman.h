#pragma once
#include "game/leisure/laundry/LaundryWorker.h"

class BasketPlaces;

// Carries baskets to the next machine and to the racks; those that are nearly done come first.
class Laundryman : public LaundryWorker {
protected:
	void LookForWork() override;
	Routine Job() override;

private:
	bool ReserveBasket(Ref<LaundaryBucket> basket);
	Ref<BasketPlaces> FindPlaceFor(const LaundaryBucket& basket) const; // returns furniture that can take the basket now, or none

	Ref<BasketPlaces> destination;
};
