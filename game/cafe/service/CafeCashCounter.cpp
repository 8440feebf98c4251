/*
 * Shows the order panel while the player is at the desk, and fills it with the guest at the
 * counter, or clears it, before it opens, so that no earlier guest's order appears.
 */
#include "game/cafe/service/CafeCashCounter.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafePanels.h"
#include "game/cafe/service/CafeCustomer.h"
#include "game/cafe/service/CafeCustomerManager.h"

REGISTER(CafeCashCounter)

void CafeCashCounter::OnPlayerEntered() {
	const Ref<CafePanels> screen = CafePanels::instance;
	if (const Ref<CafeCustomer> guest = CafeCustomerManager::instance->GetCustomerAtCounter())
		screen->SetDataInCashCounterPanel(guest);
	else
		screen->ResetDataInCafeCashCounterPanel();
	screen->EnableCafeCashCounterUIPanel(true);
}

void CafeCashCounter::OnPlayerLeaving() {
	CafePanels::instance->EnableCafeCashCounterUIPanel(false);
}
