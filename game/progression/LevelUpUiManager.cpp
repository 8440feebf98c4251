/*
 * Opens the panel of a new level, pays its rewards at once and offers them a second time for an
 * ad. LevelManager::LevelUp() calls ShowLevelUpPanel() after raising the level, and
 * SetDataOnLevelUp() keeps the amounts in coinEarned and cashEarned. GiveReward() pays from these
 * two fields, so a finished ad pays the same sums again, after which the panel closes.
 */
#include "game/progression/LevelUpUiManager.h"

#include "engine/core/Register.h"
#include "engine/render/Camera.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/progression/LevelManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

REGISTER(LevelUpUiManager)

static constexpr double noThanksDelay = 2; // seconds
static constexpr float confettiDistance = 1.8f; // metres

void LevelUpUiManager::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

void LevelUpUiManager::ShowLevelUpPanel() {
	GameManager::instance->OpenPanelWithAnimation(levelUpPanel);
	IfThere(UIController::instance)->PostponeInstruction();
	LevelManager::instance->PlayLevelUpSound();
	SetDataOnLevelUp();
	DisplayConfetti();
	// The button to decline appears two seconds after the panel; HideLevelUpPanel() hides it again
	// for the next time.
	CallAfter(noThanksDelay, &LevelUpUiManager::ShowNoThankx);
}

void LevelUpUiManager::SetDataOnLevelUp() {
	const int level = PlayerDataManager::instance->playerData->playerLevel;
	const LevelData reward = LevelManager::instance->GetRewardOfReaching(level);
	// The last panel may have left the button unusable, as a successful ad doesn't turn it on
	// again.
	doubleRewardButton->Find<Button>()->isUsable = true;
	ShowPlain(currentLevelupText, ToText(level));

	coinEarned = reward.cashReward;
	cashEarned = reward.blitzReward;
	ShowPlain(cashRewardText, ToText(cashEarned));
	ShowPlain(coinRewardText, Format("${0}", coinEarned));
	GiveReward();
}

void LevelUpUiManager::GiveReward() {
	Earn(coinEarned);
	EarnVavod(cashEarned);
}

// Lets confetti fly up in front of the camera.
void LevelUpUiManager::DisplayConfetti() {
	if (!levelUpVFX)
		return;
	if (const Ref<Camera> eye = Camera::Current()) {
		const Vec3 ahead = eye->Object()->Rotation().Forward();
		// Without its height, the camera's direction stays level, so looking up or down doesn't
		// move the confetti: it starts 1.8 metres ahead of the eye and 0.8 below it.
		levelUpVFX->SetPosition(eye->Object()->Position() + Vec3{ahead.x, 0, ahead.z}.Normalized() * confettiDistance + Vec3{0, -0.8f, 0});
		levelUpVFX->SetRotation(Quat::FromAngles({-90, 0, 0}));
	}
	for (const Ref<Particles>& burst : levelUpVFX->FindAllBelow<Particles>())
		burst->Restart();
}

void LevelUpUiManager::ShowNoThankx() {
	noThankxButton->Activate();
}

void LevelUpUiManager::HideLevelUpPanel() {
	GameManager::instance->ClosePanelWithAnimation(levelUpPanel);
	UIController::instance->UpdateGameLevelAndXPBar();
	noThankxButton->Deactivate();
}

// ---- the same rewards once more for an ad

void LevelUpUiManager::OnDoubleLevelUpReward() {
	// Turned off before the ad starts, so a second press can't ask for another; OnAdFailed()
	// allows a new try.
	doubleRewardButton->Find<Button>()->isUsable = false;
	IfThere(AdsMediationManager::instance)->ShowRewardedVideo({this, &LevelUpUiManager::OnAdSuccess}, {this, &LevelUpUiManager::OnAdFailed});
}

void LevelUpUiManager::OnAdSuccess(std::string) {
	Say("2x Reward Has been Added");
	GiveReward();
	HideLevelUpPanel();
}

void LevelUpUiManager::OnAdFailed(std::string message) {
	doubleRewardButton->Find<Button>()->isUsable = true;
	UIController::instance->ShowInstruction(message);
}
