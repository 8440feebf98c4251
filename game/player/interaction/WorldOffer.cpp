#include "game/player/interaction/WorldOffer.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"
#include "game/ui/effects/OpenWindow.h"

REGISTER(WorldOffer)

bool IsPlayerBusy() {
	const Ref<GameController> game = GameController::instance;
	const Ref<UIController> screen = UIController::instance;
	return game->currentPicketItem || game->currentPickedTool || Controlsmanager::instance->playervehicleInteraction->IsRiding() ||
		screen->counterModePanel->IsActive() || screen->IsAtComputer();
}

// Not while he serves or chases thieves, nor soon after something else came up.
bool IsPlayerIdle() {
	const Ref<UIController> screen = UIController::instance;
	return screen->fpsModePanel->IsActive() && !IsPlayerBusy() && !screen->theifTimeContainer->IsActive() && OpenWindow::IsQuiet() && !GameTutorialManager::instance->isRewardComing;
}

void WorldOffer::OnFirstFrame() {
	ShowAdsLeft();
}

void WorldOffer::ShowAdsLeft() {
	if (totalAdsText)
		ShowPlain(totalAdsText, ToText(AdsLeft()));
}

void WorldOffer::OnHoverItems() {
	if (!IsThere() || Panel()->IsActive())
		return;
	if (!isOffered && !IsPlayerBusy()) {
		isTapped = false;
		Open();
		return;
	}
	Hint(Name());
	OfferAction();
}

void WorldOffer::OnInteract() {
	if (!IsThere())
		return;
	Open();
	StayOpen();
}

// Who tapped it needn't look at it.
Routine WorldOffer::StayOpen() {
	isTapped = true;
	Await(Until([this] { return !Panel()->IsActive() || Controlsmanager::instance->joystick->Direction().Length() > 0 || UIController::instance->IsAtComputer(); }));
	isTapped = false;
	if (PlayerInteraction::instance->interactingObj != Object())
		Panel()->Deactivate();
}

void WorldOffer::Open() {
	HideHint();
	OfferNoAction();
	PlayerInteraction::instance->isTapOffered = isOffered = true;
	FillPanel();
}

void WorldOffer::TurnOffOutline() {
	isOffered = false;
	if (!isTapped)
		Panel()->Deactivate();
}

void WorldOffer::OnSuccessRV() {
	if (!IsThere())
		return;
	totalRVWatched++;
	if (AdsLeft() == 0)
		Give();
	else
		FillPanel(); // who has watched one may want the next
	ShowAdsLeft();
}
