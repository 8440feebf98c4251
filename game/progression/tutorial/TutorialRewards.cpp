#include "game/progression/tutorial/GameTutorialManager.h"

#include "game/catalogue/ItemKey.h"
#include "game/progression/tutorial/Rewards.h"
#include "game/ui/LessonTargets.h"
#include "game/ui/UIController.h"

// Gives the player another one of the thing that the task needs, if he has lost or wasted all. The task begins anew with the new box.
void GameTutorialManager::ReplaceLostItem() {
	CheckStep(); // the player may just have used the thing as asked, such as his last crate
	TutorialTask* task = nullptr;
	ItemKey key;
	if (!CurrentStep(&task) || task->neededItem.empty() || !ReadItemKey(WordsOf(task->neededItem), key))
		return;
	for (const Ref<LessonTargets>& keeper : Scene()->FindAllBelow<LessonTargets>())
		if (keeper->HasLessonItem(key))
			return;
	GiveRewards({{ObjectiveRewardType::GameItem, task->neededItem, 0, {}}});
	const std::string taskId = task->taskId;
	BeginTaskAnew(currentArea->areadId, taskId);
}

void GameTutorialManager::ApplyTaskReward(const std::string& areaId, int taskIndex) {
	const AreaTutorials* const area = FindArea(areaId);
	if (!area || taskIndex < 0 || taskIndex >= int(area->tutorialTasks.size()))
		return;
	const TutorialTask& task = area->tutorialTasks[std::size_t(taskIndex)];
	if (task.taskCompleteRewards.empty())
		return;
	givenObjectiveRewards = task.taskCompleteRewards;
	UIController::instance->EnableInGameRewardPanel(0, task.taskId, GiveRewards(task.taskCompleteRewards), {this, &GameTutorialManager::OnSuccessDoubleReward}, none);
}

void GameTutorialManager::OnSuccessDoubleReward(std::string) { DoubleRewards(std::vector(givenObjectiveRewards)); }
