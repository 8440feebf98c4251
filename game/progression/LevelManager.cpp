/*
 * Compares the player's total XP with the limit of the present level, raises the level and works
 * out rewards and bar values. Once XP has been shown, UIController::OnXPShown() calls
 * CheckForLevelUp(), which may call LevelUp() and then redraws the level bar. The level and the XP
 * are kept by PlayerDataManager, so the methods here read them afresh through Player().
 */
#include "game/progression/LevelManager.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/progression/LevelUpUiManager.h"
#include "game/progression/ReviewManagerPopup.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(LevelManager)

static constexpr int freeXP = 50;

static const PlayerData& Player() {
	return *PlayerDataManager::instance->playerData;
}

void LevelManager::OnCreated() {
	instance = this;
}

// ---- XP and rewards of each level

int LevelManager::GetRequiredXPForLevel(int level) const {
	if (level < 1)
		return 0;
	if (level < int(levels.size()) && levels[std::size_t(level)].xpRequired > 0)
		return levels[std::size_t(level)].xpRequired;
	// Past the table, or where an entry has no XP, the limit follows a formula: level 1 ends at 1
	// * 4 * 100 = 400 XP, level 2 at 1000.
	return level * (level + 3) * 100;
}

LevelData LevelManager::GetRewardOfReaching(int level) const {
	if (level >= 1 && level < int(levels.size()))
		return levels[std::size_t(level - 1)];
	// With 10 entries in the table, reaching level 10 already comes here and gives 10 Vavod and 90
	// cash.
	return {.level = level - 1, .blitzReward = level, .cashReward = level * 10 - 10};
}

int LevelManager::GetRequiredXP() const {
	return GetRequiredXPForLevel(std::max(1, Player().playerLevel));
}

std::string LevelManager::GetCurrentAndNextLevelRequiredXPS() const {
	return Format("{0}/{1}", Player().playerXP, GetRequiredXP());
}

float LevelManager::GetLevelBarFillValue() const {
	const int level = std::max(1, Player().playerLevel);
	const int start = GetRequiredXPForLevel(level - 1), end = GetRequiredXPForLevel(level);
	// By the formula, level 2 runs from 400 to 1000 XP, so 700 XP fill half the bar. Limits that
	// don't rise give an empty bar.
	return end > start ? Clamp01(float(Player().playerXP - start) / float(end - start)) : 0;
}

// ---- reaching a new level

void LevelManager::CheckForLevelUp() {
	if (Player().playerXP >= GetRequiredXP())
		LevelUp();
	IfThere(UIController::instance)->UpdateGameLevelAndXPBar();
}

void LevelManager::LevelUp() {
	const int before = Player().playerLevel;
	// The level goes up first, since the panel, its rewards and the review check read the new one.
	// The save comes last, after the rewards were given.
	PlayerDataManager::instance->UpdateLevel(1);
	Report(Format("Level_{0}_Up", before));
	onLevelUp.Raise();
	IfThere(GameController::instance)->onProgress.Raise();
	IfThere(LevelUpUiManager::instance)->ShowLevelUpPanel();
	IfThere(UIController::instance)->OnUpdateLevel();
	IfThere(ReviewManagerPopup::instance)->CheckCanRequestReview();
	IfThere(GameController::instance)->SaveData(true);
}

void LevelManager::AddXP() {
	EarnXP(freeXP);
}

void LevelManager::AddXP(int amount) {
	EarnXP(amount, true);
}

void LevelManager::PlayLevelUpSound() {
	IfThere(Find<SoundSource>())->Play();
}

// ---- showing level and XP

void UIController::UpdateGameLevelAndXPBar() {
	const Ref<LevelManager> levels = LevelManager::instance;
	if (!levels)
		return;
	xpBar->fill = levels->GetLevelBarFillValue();
	ShowLocalized(playerLevelText, Format("Level {0}", Player().playerLevel));
	ShowPlain(XPText, levels->GetCurrentAndNextLevelRequiredXPS());
}

void UIController::OnXPShown() {
	IfThere(LevelManager::instance)->CheckForLevelUp();
}
