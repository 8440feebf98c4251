#include "game/cafe/service/CafeCashCounter.h"

#include "engine/core/Register.h"
#include "game/cafe/service/CafeCustomer.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/ui/UIController.h"

REGISTER(CafeCashCounter)

void CafeCashCounter::OnPlayerThere() {
	const Ref<UIController> screen = UIController::instance;
	if (const Ref<CafeCustomer> guest = CafeCustomerManager::instance->GetCustomerAtCounter())
		screen->SetDataInCashCounterPanel(guest);
	else
		screen->ResetDataInCafeCashCounterPanel();
	screen->EnableCafeCashCounterUIPanel(true);
}

void CafeCashCounter::OnPlayerLeaves() {
	UIController::instance->EnableCafeCashCounterUIPanel(false);
}
