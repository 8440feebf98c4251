#include "game/leisure/laundry/LaundryReceptionist.h"

#include "engine/core/Register.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/leisure/laundry/LaundaryCustomer.h"
#include "game/leisure/laundry/LaundaryCustomerManager.h"
#include "game/leisure/laundry/LaundaryManager.h"

REGISTER(LaundryReceptionist)

void LaundryReceptionist::LookForWork() {
	const Ref<LaundaryCustomer> customer = LaundaryCustomerManager::instance->GetCustomerAtCounter();
	for (const Ref<LaundaryBucket>& basket : LaundaryManager::instance->laundaryBuckets)
		if (customer && basket->laundaryCustomer == customer && reserved.Take(basket)) {
			currentBucketRef = basket;
			BeginJob();
			return;
		}
}

// Fetches the basket and hands it to its owner, who still waits at the counter: only this basket can serve him.
Routine LaundryReceptionist::Job() {
	Await(Fetch());
	Await(Bring(workPoint));
	if (HandOver())
		currentBucketRef->laundaryCustomer->OnOrderCollected(currentBucketRef, false);
}
