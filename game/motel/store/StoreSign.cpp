#include "game/motel/store/StoreSign.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

REGISTER(StoreSign)

static constexpr int guestsBefore = 2;

bool StoreSign::MayBuy() {
	if (!UnlockSign::MayBuy())
		return false;
	const bool isTrained = GameController::instance->gameData->gunShopCustomerServed >= guestsBefore;
	if (!isTrained)
		UIController::Say("Serve 2 Motel Customers First!");
	return isTrained;
}
