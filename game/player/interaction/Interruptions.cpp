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

bool MayShowOffer() {
	const Ref<UIController> screen = UIController::instance;
	const Ref<SceneObject> unasked = OfferOnLook::unaskedPanel;
	return GameController::instance->HoldsNothing() && !Controlsmanager::instance->playervehicleInteraction->IsRiding() && !screen->counterModePanel->IsActive() && !screen->IsAtComputer()
		&& !(unasked && unasked->IsActive());
}

bool MayOfferUnasked() {
	return MayShowOffer() && !OfferOnLook::IsAnyShown();
}

bool MayShowHint() {
	return MayOfferUnasked() && UIController::instance->fpsModePanel->IsActive() && !AreThievesAbout() && OpenWindow::IsQuiet();
}

bool MayShowAd() {
	const Ref<UIController> screen = UIController::instance;
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	const Ref<ItemPickandPlace> held = ItemPickandPlace::Held();
	const bool isLearning = lessons && lessons->IsLearning(), isWorking = held && held->IsWorkingTool();
	return !screen || !(isLearning || isWorking || AreThievesAbout() || screen->recoverTheftMoneyBtn->IsActive() || screen->IsReading());
}
