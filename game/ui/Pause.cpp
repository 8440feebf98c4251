/*
 * Handles pausing, the way back to the menu, the leave button of a counter and the refund panel.
 * Pausing stops the game's time, and both resuming and going home start it again. Going home
 * begins a save and hands over to LoadHome, which changes the scene only when the save has ended.
 */
#include "game/ui/UIController.h"

#include "engine/ui/Widgets.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"

// ---- pause

void UIController::OnPressPause() {
	GameManager::instance->OpenPanelWithAnimation(pausePanel);
	SetTimeScale(0);
	Report("OnPausePrs");
}

void UIController::OnPressResume() {
	pausePanel->Deactivate();
	SetTimeScale(1);
	IfThere(AdsMediationManager::instance)->OfferInterstitial();
	Report("OnResumePrs");
}

void UIController::OnPressSetting() {
	// The time scale stays at 0, so the game remains paused behind the settings.
	GameManager::instance->ClosePanelWithAnimation(pausePanel);
	GameManager::instance->OnPressSettings();
}

void UIController::OnPressHome() {
	SetTimeScale(1);
	GameManager::instance->EnableLoadingScreen(true, "Saving Progress...");
	// The save has to begin before LoadHome, which only waits for a running save and starts none.
	GameController::instance->SaveData(true);
	Report("OnHomePrs");
	LoadHome();
}

Routine UIController::LoadHome() {
	Await(NextFrame());
	while (GameController::instance->IsSavingInProgress())
		Await(Seconds(0.1));
	GoToScene(GameManager::instance->menuScene);
}

// ---- leaving a counter

void UIController::OnLeaveCounter() {
	onLeaveCounter.Raise();
}

// ---- the refund for players of an earlier version

void UIController::EnableExistingUserUpdatePanel(int reward) {
	// Kept until the panel is closed, when CloseExistingUpdatePanel shows it as a gain.
	updatePrice = reward;
	existingUserUpdateRewardPanel->Activate();
	ShowLocalized(existinUserUpdateRewardText, Format("${0} REFUNDED", reward));
	Report("ExsRwdPnlDsply");
}

// Shows the refund at the money counter, but books no money.
void UIController::CloseExistingUpdatePanel() {
	existingUserUpdateRewardPanel->Deactivate();
	UpdateCurrency(updatePrice);
	Report("ExsRwdPnlClsd");
}
