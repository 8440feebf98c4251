#include "game/farm/checkout/FarmCashier.h"

#include "engine/core/Register.h"
#include "game/farm/checkout/FarmCounter.h"
#include "game/farm/checkout/FarmCounterManager.h"

REGISTER(FarmCashier)

void FarmCashier::RegisterWithWorkManager() {
	FarmCounterManager::instance->AddCashierToCounter(savableData->workPointIndex, Object());
	FarmCounterManager::instance->DisableCashierRV(savableData->workPointIndex);
}

void FarmCashier::UnRegisterWithWorkManager() {
	FarmCounterManager::instance->RemoveCashierFromCounter(savableData->workPointIndex);
	FarmCounterManager::instance->EnableCashierRV(savableData->workPointIndex);
}

Ref<Till> FarmCashier::FindTill() const { return FarmCounterManager::instance->GetCounter(savableData->workPointIndex); }
