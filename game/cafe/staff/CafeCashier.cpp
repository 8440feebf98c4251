/*
 * Accepts the queue's next guest through the customer manager, but only while WhyNotAccept gives
 * no reason against it.
 */
#include "game/cafe/staff/CafeCashier.h"

#include "engine/core/Register.h"
#include "game/cafe/service/CafeCustomerManager.h"

REGISTER(CafeCashier)

bool CafeCashier::HasCustomerToServe() {
	return CafeCustomerManager::instance->WhyNotAccept().empty();
}

bool CafeCashier::ServeNext() {
	if (HasCustomerToServe())
		CafeCustomerManager::instance->OnAcceptCustomerInQueue(false);
	return false;
}
