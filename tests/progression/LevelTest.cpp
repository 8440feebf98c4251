/*
 * Tests how experience becomes levels, level bars and rewards, first with managers set up by hand
 * and then in a running game. The table of levels may be short or have empty entries, and the
 * tests fix what takes their place.
 */
#include "engine/ui/Widgets.h"
#include "game/progression/LevelManager.h"
#include "game/progression/LevelUpUiManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"
#include "tests/PlayedGame.h"
#include "tests/WorldTest.h"

class LevelTest : public WorldTest {
protected:
	Ref<LevelManager> levels = NewObject("Levels")->Add<LevelManager>();

	LevelTest() {
		NewObject("Profile")->Add<PlayerDataManager>();
		NewObject("Game")->Add<GameManager>();
	}
	static PlayerData& Player() { return *PlayerDataManager::instance->playerData; }
	// The level stays 0 in each entry, because the lookups go by the position in the table.
	static LevelData Entry(int xp, int cash = 0) { return {.level = 0, .xpRequired = xp, .blitzReward = 1, .cashReward = cash}; }
};

TEST_F(LevelTest, EachCheckRaisesThePlayerByOneLevelOnly) {
	Player().playerXP = 1100; // level 2 begins at 400, level 3 at 1000
	for (const int level : {2, 3, 3}) {
		levels->CheckForLevelUp();
		EXPECT_EQ(Player().playerLevel, level);
	}
	EXPECT_EQ(levels->GetCurrentAndNextLevelRequiredXPS(), "1100/1800");
}

TEST_F(LevelTest, LevelsWithoutATableEntryUseTheFormula) {
	levels->levels = {Entry(0), Entry(250), Entry(0), Entry(250)};
	EXPECT_EQ(levels->GetRequiredXPForLevel(0), 0);
	EXPECT_EQ(levels->GetRequiredXPForLevel(1), 250);
	EXPECT_EQ(levels->GetRequiredXPForLevel(2), 1000); // an empty entry
	EXPECT_EQ(levels->GetRequiredXPForLevel(4), 2800); // above the last

	// Level 1 runs from 0 to 250, so 125 fills half and 900 is capped at 1. Level 2 runs from 250
	// to 1000, so 100 lies before its start. Level 3 would run backwards, from 1000 to 250, and
	// stays empty.
	struct { int level, xp; float fill; } cases[] = {{0, 125, 0.5f}, {1, 125, 0.5f}, {1, 900, 1}, {2, 100, 0}, {3, 600, 0}};
	for (const auto& [level, xp, fill] : cases) {
		Player().playerLevel = level;
		Player().playerXP = xp;
		EXPECT_FLOAT_EQ(levels->GetLevelBarFillValue(), fill) << "level " << level;
	}
}

TEST_F(LevelTest, TheRewardOfTheTablesLastEntryIsNeverGiven) {
	for (int i = 0; i < 10; i++)
		levels->levels.push_back(Entry(100 * i, 1000 + i));
	// The reward for a level stands one entry lower: level 2 gets entry 1, and level 9 gets entry
	// 8. Level 10 would get the last entry with 1009, but gets the computed reward instead.
	EXPECT_EQ(levels->GetRewardOfReaching(2).cashReward, 1001);
	EXPECT_EQ(levels->GetRewardOfReaching(9).cashReward, 1008);
	EXPECT_EQ(levels->GetRewardOfReaching(10).cashReward, 90);
	EXPECT_EQ(levels->GetRewardOfReaching(10).blitzReward, 10);
}

TEST_F(WorldTest, WhatANewLevelCoversIsSaidAgain) {
	PlayedGame game(world);
	ASSERT_TRUE(game.Begin());
	const Ref<Label> toast = UIController::instance->instructionsText;
	UIController::instance->DisplayInstructions("The hen died!");
	// Exactly the required amount is enough to rise.
	PlayerDataManager::instance->playerData->playerXP = LevelManager::instance->GetRequiredXP();
	LevelManager::instance->CheckForLevelUp();
	EXPECT_EQ(toast->text, "");
	LevelUpUiManager::instance->HideLevelUpPanel();
	EXPECT_TRUE(game.RunUntil([&] { return toast->text == "The hen died!"; }, 1));
}
