/*
 * Reports each served customer to the supermarket's manager, and counts those whom the player
 * served and not the cashier.
 */
#include "game/cafe/service/CafeCashCounterManager.h"

#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/motel/store/SuperStoreManager.h"

REGISTER(CafeCashCounterManager)

void CafeCashCounterManager::OnFirstFrame() {
	onCustomerServed.Subscribe({this, &CafeCashCounterManager::OnServed});
}

void CafeCashCounterManager::OnServed(bool byCashier) {
	if (!byCashier)
		totalCustomersServed++;
	SuperStoreManager::instance->OnCustomerServed(byCashier);
}
