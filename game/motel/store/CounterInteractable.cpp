/*
 * Opens the checkout for a tap on the counter. The player must have empty hands, or he only gets a
 * message; otherwise he is locked in place before the panel appears.
 */
#include "game/motel/store/CounterInteractable.h"

#include "engine/core/Register.h"
#include "game/player/controls/PlayerController.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

REGISTER(CounterInteractable)

void CounterInteractable::OnHoverItems() { OfferTap(Object(), "Tap To Serve Customers!"); }
void CounterInteractable::OnInteract() {
	if (!GameController::instance->AreHandsFree()) {
		Say("Drop Item");
		return;
	}
	PlayerController::instance->LockAtCounter();
	UIController::instance->counterCheckOutContainer->Activate();
}
