#include "game/motel/walkins/CustomerInteraction.h"

#include "engine/core/Register.h"
#include "game/player/items/Indicator.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

REGISTER(CustomerInteraction)

void CustomerInteraction::OnHoverItems() {
	UIController::instance->OfferTap(Object(), itemName);
}

void CustomerInteraction::OnInteract() {
	if (!GameController::instance->AreHandsFree()) {
		UIController::Say("Item is already picked");
		return;
	}
	TakeUp();
	if (const Ref<Indicator> spot = indicator.empty() ? none : indicator.at(std::size_t(currentIndicator))->Find<Indicator>()) {
		spot->ResetIndicator(Object());
		spot->EnableIndicator();
	}
}
