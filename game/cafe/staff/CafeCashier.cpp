#include "game/cafe/staff/CafeCashier.h"

#include "engine/core/Register.h"
#include "game/cafe/service/CafeCustomerManager.h"

REGISTER(CafeCashier)

bool CafeCashier::IsSomebodyThere() {
	return CafeCustomerManager::instance->WhyNotAccept().empty();
}

bool CafeCashier::ServeNext() {
	if (IsSomebodyThere())
		CafeCustomerManager::instance->OnAcceptCustomerInQueue(false);
	return false;
}
