/*
 * Finds a basket that can move on, pairs it with furniture that will take it, and carries it
 * there. LookForWork tries the baskets through ReserveBasket, which stores the pair in
 * currentBucketRef and destination; Job then works from these two alone.
 */
#include "game/leisure/laundry/Laundryman.h"

#include "engine/core/Register.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/leisure/laundry/LaundaryManager.h"

REGISTER(Laundryman)

static constexpr float handSeconds = 0.3f;

void Laundryman::LookForWork() {
	// The status loop is the outer one, so a Ready basket at the end of the list still goes before
	// a Dirty one at its start.
	for (const BucketStatus status : {BucketStatus::Dispatched, BucketStatus::Ready, BucketStatus::Wet, BucketStatus::Dirty})
		for (const Ref<LaundaryBucket>& basket : LaundaryManager::instance->laundaryBuckets)
			if (basket->currentStatus == status && basket->IsToBeCarriedOn() && !IsOutOfReach(basket->Object()) && ReserveBasket(basket)) {
				BeginJob();
				return;
			}
}

bool Laundryman::ReserveBasket(Ref<LaundaryBucket> basket) {
	destination = FindPlaceFor(*basket);
	// A place must be found before the basket is reserved, or a basket with nowhere to go would
	// stay reserved.
	if (!destination || !reserved.Take(basket))
		return false;
	currentBucketRef = basket;
	reserved.Take(destination);
	return true;
}

// Returns furniture with room for the basket, but none that the laundryman couldn't reach before, such as a machine that faces the wall.
Ref<BasketPlaces> Laundryman::FindPlaceFor(const LaundaryBucket& basket) const {
	for (const Ref<BasketPlaces>& holder : LaundaryManager::instance->Furniture<BasketPlaces>())
		if (!holder->isObjectInteracting && holder->WhyNotPut(basket).empty() && !IsOutOfReach(holder->StandBefore(0)))
			return holder;
	return none;
}

Routine Laundryman::Job() {
	Await(Fetch());
	Await(Bring(destination->StandBefore(0)));
	reserved.ReleaseAll();
	// The place was checked before the walk and may have filled up since, so it is checked again.
	// If it has, HandOver isn't called.
	if (destination->WhyNotPut(*currentBucketRef).empty() && HandOver())
		destination->Put(currentBucketRef, destination->FreePlace(), handSeconds);
}
