/*
 * Lets a player with free hands take up the thing, then resets and shows the indicator of the
 * current place.
 */
#include "game/motel/walkins/CustomerInteraction.h"

#include "engine/core/Register.h"
#include "game/player/items/Indicator.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(CustomerInteraction)

void CustomerInteraction::OnHoverItems() {
	OfferTap(Object(), itemName);
}

void CustomerInteraction::OnInteract() {
	if (!GameController::instance->AreHandsFree()) {
		Say("Item is already picked");
		return;
	}
	TakeUp();
	// An empty list must not reach at(), which throws for any index there.
	if (const Ref<Indicator> spot = indicator.empty() ? none : indicator.at(std::size_t(currentIndicator))->Find<Indicator>()) {
		spot->ResetIndicator(Object());
		spot->EnableIndicator();
	}
}
