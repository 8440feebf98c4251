/*
 * Adds one condition to the till cashier: at a repair counter, GunsManager must have room for
 * another order.
 */
#include "game/gunshop/counters/Cashier.h"

#include "engine/core/Register.h"
#include "game/gunshop/counters/GunRepairCounter.h"
#include "game/gunshop/repair/GunsManager.h"

REGISTER(Cashier)

bool Cashier::HasCustomerToServe() {
	const bool isFull = OwnTill().As<GunRepairCounter>() && !GunsManager::instance->CanAcceptOrder();
	// Written on each call, so an old reason vanishes once there is room.
	missing = isFull ? "has no room for more broken toys" : "";
	return !isFull && TillCashier::HasCustomerToServe();
}
