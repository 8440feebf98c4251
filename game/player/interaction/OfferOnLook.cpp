#include "game/player/interaction/OfferOnLook.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"
#include "game/ui/effects/OpenWindow.h"

REGISTER(OfferOnLook)

bool IsPlayerBusy() {
	const Ref<GameController> game = GameController::instance;
	const Ref<UIController> screen = UIController::instance;
	return game->currentPicketItem || game->currentPickedTool || Controlsmanager::instance->playervehicleInteraction->IsRiding() ||
		screen->counterModePanel->IsActive() || screen->IsAtComputer();
}

// Not while he serves, reads an offer or chases thieves, nor soon after something else came up.
bool IsPlayerIdle() {
	const Ref<UIController> screen = UIController::instance;
	return screen->fpsModePanel->IsActive() && !IsPlayerBusy() && !OfferOnLook::IsAnyShown() && !screen->theifTimeContainer->IsActive() && OpenWindow::IsQuiet();
}

void OfferOnLook::OnHoverItems() {
	if (!IsThere())
		return;
	if (!isOffered && !IsShown() && !IsPlayerBusy()) {
		isTapped = false;
		Open();
	} else if (!IsShown()) {
		Hint(Name());
		OfferAction();
	}
	lookOffer.takesTap = true; // also while the panel is shown instead of the button
}

void OfferOnLook::OnInteract() {
	if (!IsThere())
		return;
	Open();
	StayOpen();
}

// Who tapped it needn't look at it.
Routine OfferOnLook::StayOpen() {
	isTapped = true;
	Await(Until([this] { return !IsShown() || Controlsmanager::instance->joystick->Direction().Length() > 0 || UIController::instance->IsAtComputer(); }));
	isTapped = false;
	if (PlayerInteraction::instance->interactingObj != Object())
		Close();
}

void OfferOnLook::Open() {
	isOffered = true;
	IfThere(last)->Close(); // one offer at a time
	last = this;
	FillPanel();
}

void OfferOnLook::Close() {
	if (IsShown())
		Panel()->Deactivate();
}

void OfferOnLook::TurnOffOutline() {
	isOffered = false;
	if (!isTapped)
		Close();
}
