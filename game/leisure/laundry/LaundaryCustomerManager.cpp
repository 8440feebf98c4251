/*
 * Creates each order as a pair, a customer and his basket, which share one number and refer to
 * each other. TrySpawnCustomer takes the first free counter place, books it and starts the walk.
 * SpawnOrder also serves the manager when it restores saved orders, so it neither books a place
 * nor moves anybody.
 */
#include "game/leisure/laundry/LaundaryCustomerManager.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/business/customers/CounterQueue.h"
#include "game/leisure/laundry/DirtyClothCounter.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/leisure/laundry/LaundaryCustomer.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/shell/app/Report.h"

#include <algorithm>

REGISTER(LaundaryCustomerManager)

bool LaundaryCustomerManager::TrySpawnCustomer() {
	const Ref<LaundaryManager> laundry = LaundaryManager::instance;
	const bool isSomebodyHere = std::ranges::any_of(activeCustomers, [](const Ref<SceneObject>& customer) { return bool(customer); });
	if (laundry->laundarySaveableData->customerServed == 0 && isSomebodyHere)
		return false;
	for (const Ref<DirtyClothCounter>& counter : laundry->Furniture<DirtyClothCounter>())
		if (const int place = counter->FreePlace(); place >= 0) {
			const Ref<LaundaryBucket> basket = SpawnOrder(laundry->laundarySaveableData->nextOrder++);
			// Booked before the walk begins, or the next customer could be sent to the same place
			// while this basket is still on its way.
			counter->Expect(basket->laundaryCustomer->Object(), place);
			basket->laundaryCustomer->BringClothes(basket, counter, place);
			Report("laundrycustomerarrived");
			return true;
		}
	return false;
}

// Makes a customer and his basket. The number decides his look, so that he looks the same after a restart.
Ref<LaundaryBucket> LaundaryCustomerManager::SpawnOrder(int orderNumber) {
	// Orders count from 1 and looks from 0: with 4 looks, order 4 gets look 3 and order 5 gets
	// look 0 again. The list must not be empty.
	const int look = (orderNumber - 1) % int(availableCustomers.size());
	const Ref<LaundaryCustomer> customer = SpawnCustomer(none, look)->Find<LaundaryCustomer>();
	customer->customerOrderNumber = orderNumber;
	customer->queue = queues.at(0);
	const Ref<LaundaryBucket> basket = Spawn(defaultBucketPrefab);
	basket->Object()->Activate();
	basket->BecomeOrderOf(customer);
	return basket;
}

Ref<LaundaryCustomer> LaundaryCustomerManager::GetCustomerAtCounter() const {
	return CustomerAtCounter<LaundaryCustomer>(*queues.at(0));
}

void LaundaryCustomerManager::ShowNumberAtCounter(const std::string& number) const {
	for (const Ref<Label>& screen : counterNumbers)
		screen->Show(number);
}
