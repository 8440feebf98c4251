/*
 * Lets the general arrival logic run only while a free item is left to wish for, and numbers the
 * customers who reach a counter.
 */
#include "game/farm/market/FarmCustomerManager.h"

#include "engine/core/Register.h"
#include "game/business/EarningBoost.h"
#include "game/business/customers/CounterQueue.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/shell/app/Report.h"

REGISTER(FarmCustomerManager)

bool FarmCustomerManager::TrySpawnCustomer() {
	return FarmCustomerDataManager::instance->GetTotalItemsInCustomerRacks() > 0 && Arrivals::TrySpawnCustomer();
}

void FarmCustomerManager::OnCustomerReachedToCounter() {
	Report(Format("CusCntr_{0}", ++customerReachedAtCounter));
}
