/*
 * Opens the computer's screen when a computer is used, on the home page or, for the farm's
 * computer, in the store.
 */
#include "game/logistics/store/Computer.h"

#include "engine/core/Register.h"
#include "game/shell/Permissions.h"
#include "game/ui/UIController.h"

REGISTER(Computer)
REGISTER(FarmComputer)

void Computer::OnHoverItems() {
	OfferTap(Object(), "Tap to Open Game Store!");
}

void Computer::OnInteract() {
	UIController::instance->OnPressPC();
}

void FarmComputer::OnHoverItems() {
	OfferTap(Object(), "Tap To Open Store!", HoverInstructionType::GameStore);
}

void FarmComputer::OnInteract() {
	if (isClicked)
		return;
	// Set before the permission is checked, so a refused tap also blocks further taps until
	// ForgetClick runs.
	isClicked = true;
	CallAfter(1, &FarmComputer::ForgetClick);
	if (May(Permission::UseDesk))
		UIController::instance->OnInteractWithComputer();
	else
		Say("First Complete Tutorial!");
}
