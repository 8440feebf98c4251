#include "game/farm/market/FarmCustomerManager.h"

#include "engine/core/Register.h"
#include "game/business/EarningBoost.h"
#include "game/business/customers/CounterQueue.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/shell/app/Report.h"

REGISTER(FarmCustomerManager)

bool FarmCustomerManager::TrySpawnCustomer() {
	const Ref<FarmCustomerDataManager> market = FarmCustomerDataManager::instance;
	if (market->GetTotalItemsInCustomerRacks() == 0 || !Arrivals::TrySpawnCustomer())
		return false;
	if (firstSpawnPoint && activeCustomers.size() == 1 && market->customersRelatedSaveData->customerServedCountAtCounter == 0)
		activeCustomers[0]->SetPosition(firstSpawnPoint->Position());
	return true;
}

void FarmCustomerManager::OnCustomerReachedToCounter() {
	Report(Format("CusCntr_{0}", ++customerReachedAtCounter));
}
