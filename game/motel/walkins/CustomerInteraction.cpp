#include "game/motel/walkins/CustomerInteraction.h"

#include "engine/core/Register.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

REGISTER(CustomerInteraction)

void CustomerInteraction::OnHoverItems() {
	UIController::instance->OfferTap(Object(), itemName);
}

void CustomerInteraction::OnInteract() {
	if (GameController::instance->AreHandsFree())
		TakeUp();
	else
		UIController::Say("Item is already picked");
}
