/*
 * Decides from the present state of the screen and the player whether something may interrupt him,
 * and stores nothing between calls. The checks for offers and hints build on one another, so a
 * condition added to MayShowOffer() also holds back unasked offers and hints, but not ads, which
 * are judged apart.
 */
#include "game/player/interaction/Interruptions.h"

#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/OfferOnLook.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/world/PlayervehicleInteraction.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"
#include "game/ui/effects/OpenWindow.h"

static bool AreThievesAbout() { return UIController::instance->theifTimeContainer->IsActive(); }

// False while there is no screen. The computer is asked about separately, so sitting at it counts
// even if fpsModePanel is still active.
bool IsAtWork() {
	const Ref<UIController> screen = UIController::instance;
	return screen && (!screen->fpsModePanel->IsActive() || screen->IsAtComputer());
}

bool MayShowOffer() {
	const Ref<SceneObject> unasked = OfferOnLook::unaskedPanel;
	return GameController::instance->HoldsNothing() && !Controlsmanager::instance->playervehicleInteraction->IsRiding() && !IsAtWork() && !(unasked && unasked->IsActive());
}

bool MayOfferUnasked() {
	return MayShowOffer() && !OfferOnLook::IsAnyShown() && OpenWindow::all.empty();
}

bool MayShowHint() {
	return MayOfferUnasked() && !AreThievesAbout() && OpenWindow::IsQuiet();
}

// The missing screen has to be tested first, since AreThievesAbout() reads through it; without a
// screen, an ad may show. A carried thing blocks ads only if it is a working tool.
bool MayShowAd() {
	const Ref<UIController> screen = UIController::instance;
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	const bool isLearning = lessons && lessons->IsLearning(), isWorking = held && held->IsWorkingTool();
	return !screen || !(isLearning || isWorking || AreThievesAbout() || screen->recoverTheftMoneyBtn->IsActive() || screen->IsReading());
}
