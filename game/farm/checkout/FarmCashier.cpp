/*
 * Enters the cashier at the market counter whose number is his saved work point index, and takes
 * him off it again.
 */
#include "game/farm/checkout/FarmCashier.h"

#include "engine/core/Register.h"
#include "game/farm/checkout/FarmCounterManager.h"

REGISTER(FarmCashier)

void FarmCashier::RegisterWithWorkManager() { FarmCounterManager::instance->AddCashierToCounter(savableData->workPointIndex, Object()); }
void FarmCashier::UnRegisterWithWorkManager() { FarmCounterManager::instance->RemoveCashierFromCounter(savableData->workPointIndex); }
