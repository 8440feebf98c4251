/*
 * Spawns customers for two kinds of queue, the till and repairs, and reports a running count of
 * those who reach a counter. One attempt checks both kinds separately, so it can send two
 * customers, one or none.
 */
#include "game/gunshop/counters/GunShopCustomerManager.h"

#include "engine/core/Register.h"
#include "game/business/customers/CounterQueue.h"
#include "game/gunshop/counters/GunShopCustomer.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/shell/app/Report.h"

REGISTER(GunShopCustomerManager)

void GunShopCustomerManager::OnCustomerReachedToCounter() {
	Report(Format("GunShopCusCntr_{0}", ++customerReachedAtCounter));
}

bool GunShopCustomerManager::CanAnybodyCome() const {
	return startSpawning && !GunShopManager::instance->stock.free.empty();
}

bool GunShopCustomerManager::TrySpawnCustomer() {
	// Only the till depends on startSpawning and free stock. A customer with a repair can come
	// while the shelves are empty.
	const Ref<CounterQueue> till = CanAnybodyCome() ? FindQueue(queues) : none, repairs = GunsManager::instance ? FindQueue(repairQueues) : none;
	if (till)
		SpawnCustomer(till);
	if (repairs)
		SpawnCustomer(repairs);
	return till || repairs;
}

void GunShopCustomerManager::SpawnRepairedGunCustomer(Ref<CustomerPickableGunRack> rack, int place, int customerId) {
	// With four looks, an id of -1 or 4 falls back to look 0.
	const int look = customerId >= 0 && customerId < int(availableCustomers.size()) ? customerId : 0;
	SpawnCustomer(none, look)->Find<GunShopCustomer>()->FetchRepairedGun(rack, place);
}
