#include "game/farm/checkout/FarmCashier.h"

#include "engine/core/Register.h"
#include "game/business/Till.h"

REGISTER(FarmCashier)

void FarmCashier::RegisterWithWorkManager() {}
void FarmCashier::UnRegisterWithWorkManager() {}
Ref<Till> FarmCashier::FindTill() const { return none; }
