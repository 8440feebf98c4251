#include "game/progression/tutorial/GameTutorialManager.h"

#include "game/catalogue/ItemDatabase.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/LessonTargets.h"
#include "game/ui/UIController.h"

static constexpr float rewardDelay = 2;
static constexpr int doubledShare = 2; // on top of what was given at once

// None when there is no such item.
static Ref<ItemDatabase> FindRewardItem(const std::string& id) {
	const std::vector<std::string> words = WordsOf(id);
	ItemKey key;
	return words.size() >= 3 && ReadItemKey(words, key, "Invalid Cat Id") ? GameManager::instance->GetItem(key) : none;
}

// Hands it over; what the panel shows of it is in the cell. False when there is nothing to show.
static bool Give(const ObjectiveReward& reward, int times, RewardDisplay& cell) {
	const Ref<UIController> screen = UIController::instance;
	const int amount = reward.rewardAmount * times;
	cell.rewardImg = reward.rewardImg;
	if (reward.rewardType == ObjectiveRewardType::Cash) {
		screen->Earn(amount);
		cell.rewardDesc = Format("{0} Cash", amount);
		return true;
	}
	if (reward.rewardType == ObjectiveRewardType::Vavod) {
		screen->EarnVavod(amount);
		cell.rewardDesc = Format("{0} Vavod", amount);
		return true;
	}
	if (reward.rewardType == ObjectiveRewardType::GameItem)
		if (const Ref<ItemDatabase> item = FindRewardItem(reward.rewardId)) {
			GameTutorialManager::instance->onItemGiven.Raise(item, times);
			cell.rewardDesc = item->itemName;
			cell.rewardImg = item->itemSprite;
			return true;
		}
	return false;
}

// Lost or wasted: no lesson may get stuck for want of a thing.
void GameTutorialManager::ReplaceLostItem() {
	TutorialTask* task = nullptr;
	ItemKey key;
	if (!CurrentStep(&task) || task->neededItem.empty() || !ReadItemKey(WordsOf(task->neededItem), key))
		return;
	for (const Ref<LessonTargets>& keeper : Scene()->FindAllBelow<LessonTargets>())
		if (keeper->HasLessonItem(key))
			return;
	RewardDisplay unseen;
	Give({ObjectiveRewardType::GameItem, task->neededItem, 0, {}}, 1, unseen);
}

void GameTutorialManager::ApplyTaskReward(const std::string& areaId, int taskIndex) {
	const AreaTutorials* const area = FindArea(areaId);
	if (!area || taskIndex < 0 || taskIndex >= int(area->tutorialTasks.size()))
		return;
	const TutorialTask& task = area->tutorialTasks[std::size_t(taskIndex)];
	if (task.taskCompleteRewards.empty())
		return;
	givenObjectiveRewards = task.taskCompleteRewards;
	std::vector<RewardDisplay> cells;
	for (const ObjectiveReward& reward : std::vector(givenObjectiveRewards)) {
		RewardDisplay cell;
		if (reward.rewardType == ObjectiveRewardType::Tutorial)
			SetAreaTutorialToShow(reward.rewardId);
		else if (Give(reward, 1, cell))
			cells.push_back(cell);
	}
	ShowReward(task.taskId, cells);
}

// First the player sees what he played for: the hen lands, the water flows, the last piece of trash is gone.
Routine GameTutorialManager::ShowReward(std::string taskId, std::vector<RewardDisplay> cells) {
	isRewardComing = true;
	Await(Seconds(rewardDelay));
	isRewardComing = false;
	UIController::instance->EnableInGameRewardPanel(0, taskId, cells, {this, &GameTutorialManager::OnSuccessDoubleReward}, none);
}

void GameTutorialManager::OnSuccessDoubleReward(std::string) {
	UIController::instance->OnCloseInGameRewardPanel(true);
	UIController::instance->DisplayInstructions("Reward Doubled Successfully");
	RewardDisplay unseen;
	for (const ObjectiveReward& reward : std::vector(givenObjectiveRewards))
		Give(reward, doubledShare, unseen);
}
