#include "game/farm/market/FarmCustomerManager.h"

#include "engine/core/Register.h"
#include "game/business/CounterQueue.h"
#include "game/business/EarningBoost.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/shell/app/GameManager.h"

REGISTER(FarmCustomerManager)

bool FarmCustomerManager::TrySpawnCustomer() {
	return FarmCustomerDataManager::instance->GetTotalItemsInCustomerRacks() > 0 && Arrivals::TrySpawnCustomer();
}

void FarmCustomerManager::OnCustomerReachedToCounter() {
	GameManager::instance->CallFireBase(Format("CusCntr_{0}", ++customerReachedAtCounter));
}
