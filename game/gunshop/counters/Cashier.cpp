#include "game/gunshop/counters/Cashier.h"

#include "engine/core/Register.h"
#include "game/gunshop/counters/GunShopCounterManager.h"

REGISTER(Cashier)

void Cashier::RegisterWithWorkManager() {
	GunShopCounterManager::instance->SetCashier(savableData->workPointIndex, Object());
}

void Cashier::UnRegisterWithWorkManager() {
	GunShopCounterManager::instance->SetCashier(savableData->workPointIndex, none);
}

Ref<Till> Cashier::FindTill() const {
	return GunShopCounterManager::instance->gunShopPosCounters.at(std::size_t(savableData->workPointIndex));
}
