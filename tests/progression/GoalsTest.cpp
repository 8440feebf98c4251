/*
 * Plays the beach map in a running game to test its goals and the card that shows them. The first
 * test performs each task as often as its goal requires, and compares the player's money and vavod
 * before and after with the sum of the listed rewards. The second follows the card while the HUD
 * goes and comes back.
 */
#include "game/progression/GameObjectiveManager.h"
#include "game/progression/GameObjectiveUIManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/Rewards.h"
#include "game/shell/PlayerDataManager.h"
#include "game/ui/UIController.h"
#include "tests/PlayedGame.h"
#include "tests/WorldTest.h"

#include <numeric>

// Reaches all goals of the beach, one after another. Each gives its whole reward once, and then the next goal comes.
TEST_F(WorldTest, GoalsFollowEachOtherAndPayOnce) {
	PlayedGame game(world, "", "maps/beach");
	ASSERT_TRUE(game.Begin());
	const Ref<GameObjectiveManager> goals = GameObjectiveManager::instance;
	const PlayerData& player = *PlayerDataManager::instance->playerData;
	goals->SetNewObjective();
	for (const GameObjective& goal : goals->gameObjectives) {
		// Compares addresses, since currentObjective points into the list itself. A copy of the
		// goals wouldn't do here.
		ASSERT_EQ(goals->currentObjective, &goal) << goal.objectiveId;
		const auto paid = [&](ObjectiveRewardType type) {
			return std::accumulate(goal.rewards.begin(), goal.rewards.end(), 0, [type](int sum, const ObjectiveReward& reward) { return sum + (reward.rewardType == type ? reward.rewardAmount : 0); });
		};
		for (const ObjectiveReward& reward : goal.rewards)
			EXPECT_NE(RewardText({reward}), "") << goal.objectiveId << " promises " << reward.rewardId;
		const int money = player.Money(), vavod = player.Vavod();
		for (const ObjectiveTask& task : goal.objectiveTasks)
			for (int i = 0; i < task.requiredAmount; i++) {
				// Checked before every single step, the last one included, so only the step that
				// completes the goal may pay.
				EXPECT_EQ(player.Money(), money) << goal.objectiveId << " pays too early";
				EXPECT_TRUE(goals->OnPerformTask(task.taskId)) << task.taskId;
			}
		// A goal that has been reached accepts no more steps, even before its reward panel is
		// closed. Otherwise it could pay twice.
		EXPECT_FALSE(goals->OnPerformTask(goal.objectiveTasks.front().taskId));
		EXPECT_EQ(player.Money() - money, paid(ObjectiveRewardType::Cash)) << goal.objectiveId;
		EXPECT_EQ(player.Vavod() - vavod, paid(ObjectiveRewardType::Vavod)) << goal.objectiveId;
		// Closing the panel makes way for the next goal, which the loop expects to be current
		// right afterwards.
		UIController::instance->OnCloseInGameRewardPanel(true);
	}
	EXPECT_FALSE(goals->IsObjectiveActive());
}

TEST_F(WorldTest, TheGoalsCardIsHiddenWhenTheHudComesBack) {
	PlayedGame game(world, "", "maps/beach");
	ASSERT_TRUE(game.Begin());
	// No lesson is current, so the card has to appear within a second.
	GameTutorialManager::instance->currentArea = nullptr;
	GameObjectiveManager::instance->SetNewObjective();
	const Ref<SceneObject> card = GameObjectiveUIManager::instance->objectiveCntnrAnim;
	ASSERT_TRUE(game.RunUntil([&] { return card->IsActiveInScene(); }, 1));
	UIController::instance->EnableFPSPanel(false);
	game.RunUntil([] { return false; }, 0.5);
	UIController::instance->EnableFPSPanel(true);
	EXPECT_FALSE(card->IsActiveInScene()); // an active card would be drawn in its place before it slides in
	EXPECT_TRUE(game.RunUntil([&] { return card->IsActiveInScene(); }, 1));
}
