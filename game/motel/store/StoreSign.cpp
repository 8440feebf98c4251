/*
 * Adds a condition to buying: once the base sign agrees, the game data must count at least two
 * served guests, or a message explains the refusal.
 */
#include "game/motel/store/StoreSign.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(StoreSign)

static constexpr int guestsBefore = 2;

bool StoreSign::AreGuestsServed() { return GameController::instance->gameData->gunShopCustomerServed >= guestsBefore; }

bool StoreSign::MayBuy() {
	if (!UnlockSign::MayBuy())
		return false;
	if (!AreGuestsServed())
		Say("Serve 2 Motel Customers First!");
	return AreGuestsServed();
}
