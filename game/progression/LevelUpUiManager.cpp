#include "game/progression/LevelUpUiManager.h"

#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/progression/LevelManager.h"
#include "game/services/ads/AdsMediationManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

REGISTER(LevelUpUiManager)

static constexpr double noThanksDelay = 2;

void LevelUpUiManager::OnCreated() {
	Instance = this;
	FindWidgets(*this);
}

void LevelUpUiManager::ShowLevelUpPanel() {
	GameManager::instance->OpenPanelWithAnimation(levelUpPanel);
	LevelManager::Instance->PlayLevelUpSound();
	SetDataOnLevelUp();
	DisplayConfetti();
	CallAfter(noThanksDelay, &LevelUpUiManager::ShowNoThankx);
}

void LevelUpUiManager::SetDataOnLevelUp() {
	const int level = PlayerDataManager::instance->playerData->playerLevel;
	const std::vector<LevelData>& levels = LevelManager::Instance->levels;
	doubleRewardButton->Find<Button>()->isUsable = true;
	ShowPlain(currentLevelupText, ToText(level));

	coinEarned = level * 10 - 10;
	cashEarned = level;
	if (level >= 1 && level < int(levels.size())) {
		coinEarned = levels[std::size_t(level - 1)].cashReward;
		cashEarned = levels[std::size_t(level - 1)].blitzReward;
	}
	ShowPlain(cashRewardText, ToText(cashEarned));
	ShowPlain(coinRewardText, Format("${0}", coinEarned));
	GiveReward();
}

void LevelUpUiManager::GiveReward() {
	PlayerDataManager::instance->UpdateCash(coinEarned);
	PlayerDataManager::instance->UpdateBlitz(cashEarned);
	UIController::instance->UpdateBlitz(cashEarned);
	UIController::instance->UpdateCurrency(coinEarned);
}

void LevelUpUiManager::DisplayConfetti() {
	if (levelUpVFX)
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

// ---- once more for an ad

void LevelUpUiManager::OnDoubleLevelUpReward() {
	doubleRewardButton->Find<Button>()->isUsable = false;
	IfThere(AdsMediationManager::instance)->ShowRewardedVideo({this, &LevelUpUiManager::OnAdSuccess}, {this, &LevelUpUiManager::OnAdFailed});
}

void LevelUpUiManager::OnAdSuccess(std::string) {
	UIController::instance->DisplayInstructions("2x Reward Has been Added");
	GiveReward();
	HideLevelUpPanel();
}

void LevelUpUiManager::OnAdFailed(std::string message) {
	doubleRewardButton->Find<Button>()->isUsable = true;
	UIController::instance->DisplayInstructions(message);
}
