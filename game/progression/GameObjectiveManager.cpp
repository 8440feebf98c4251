/*
 * Leads the player through a list of goals, one at a time. SetNewObjective() chooses a goal and
 * prepares a saved record for each task, and OnPerformTask() raises those records as deeds are
 * reported. Both then call CheckCompletion(), which clears the current goal and gives its rewards;
 * the reward panel gets SetNewObjective() as a callback, which closes the circle. InitializeData()
 * has to run before any of this, since the choice and the counts rest on the saved data.
 */
#include "game/progression/GameObjectiveManager.h"

#include "engine/core/Register.h"
#include "game/progression/GameObjectiveUIManager.h"
#include "game/progression/tutorial/Rewards.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(ObjectiveSavableTask)
REGISTER(CompletedObjectives)
REGISTER(ObjectivesSavableData)
REGISTER(GameObjectiveManager)

void GameObjectiveManager::OnCreated() {
	instance = this;
}

void GameObjectiveManager::InitializeData() {
	objectiveData = Saved<ObjectivesSavableData>("_ObjectivesData", this);
}

// ---- choosing the next goal

bool GameObjectiveManager::IsObjectiveCompleted(const std::string& objectiveId) const {
	return std::ranges::any_of(objectiveData->completedObjectiveIds, [&](const Shared<CompletedObjectives>& one) { return one->objectiveId == objectiveId; });
}

const GameObjective* GameObjectiveManager::FindNext() const {
	const auto next = std::ranges::find_if(gameObjectives, [this](const GameObjective& goal) {
		// The search starts at the front each time, so a goal passed over because its class is
		// unknown gets another chance at the next choice.
		return !IsObjectiveCompleted(goal.objectiveId) && (goal.needs.empty() || Class::Find(goal.needs));
	});
	// The pointer leads into gameObjectives, so that list mustn't change while a goal is current.
	return next == gameObjectives.end() ? nullptr : &*next;
}

Shared<ObjectiveSavableTask> GameObjectiveManager::RecordOf(const ObjectiveTask& task) const {
	std::vector<Shared<ObjectiveSavableTask>>& records = objectiveData->currentObjectiveTasks;
	if (const auto found = std::ranges::find_if(records, [&](const Shared<ObjectiveSavableTask>& one) { return one->taskId == task.taskId; }); found != records.end())
		return *found;
	// A task without a record gets one with a count of 0, so callers needn't check for null.
	records.push_back(New<ObjectiveSavableTask>());
	records.back()->taskId = task.taskId;
	return records.back();
}

static int CountDone(const std::string& task) {
	for (const Ref<KnowsGoals>& business : Scene()->FindAllBelow<KnowsGoals>())
		if (const int count = business->CountDone(task); count >= 0)
			return count;
	return 0;
}

void GameObjectiveManager::SetNewObjective() {
	if (!currentObjective)
		currentObjective = FindNext();
	if (!currentObjective) {
		UIController::instance->DisplayQuest();
		return;
	}
	// After loading, the same goal is usually chosen again; its id then matches the saved one, so
	// its counts stay and its start isn't reported twice.
	if (std::exchange(objectiveData->currentObjectiveId, currentObjective->objectiveId) != currentObjective->objectiveId) {
		objectiveData->currentObjectiveTasks.clear();
		Report(Format("Obj_{0}_strtd", currentObjective->objectiveId));
	}
	for (const ObjectiveTask& task : currentObjective->objectiveTasks) {
		const Shared<ObjectiveSavableTask> record = RecordOf(task);
		// Earlier deeds can only raise the count, and at most to the required amount: with 2
		// required, 5 done before and 1 recorded, min gives 2 and max keeps 2.
		if (task.considerPreviousProgress && !record->taskCompleted)
			record->taskCount = std::max(record->taskCount, std::min(CountDone(task.taskId), task.requiredAmount));
		// Worked out anew, so a record still fits if the required amount has changed since it was
		// saved.
		record->taskCompleted = record->taskCount >= task.requiredAmount;
	}
	// Has to come before CheckCompletion(), which may set currentObjective to null when earlier
	// progress already fulfils the goal.
	GameObjectiveUIManager::instance->OnUpdateNewObjective();
	CheckCompletion();
}

// ---- counting what the player does

// Returns whether the deed counts for the task. A room's rent, such as "RmRdyRent_101_250", also counts for tasks that ask for less rent.
static bool Counts(const std::string& deed, const std::string& task) {
	static const std::string rentTask = "RmRdyRent";
	if (deed == task || !deed.starts_with(rentTask) || !task.starts_with(rentTask))
		return deed == task;
	const std::vector<std::string> done = WordsOf(deed), wanted = WordsOf(task);
	int rent = 0, least = 0;
	// The second word has to be equal and the third at least as high: "RmRdyRent_101_250" counts
	// for "RmRdyRent_101_200", but not for "RmRdyRent_102_200" or "RmRdyRent_101_300".
	return done.size() > 2 && wanted.size() > 2 && done[1] == wanted[1] && ReadText(done[2], rent) && ReadText(wanted[2], least) && rent >= least;
}

bool GameObjectiveManager::OnPerformTask(const std::string& deed) {
	bool isCounted = false;
	if (!currentObjective)
		return false;
	for (const ObjectiveTask& task : currentObjective->objectiveTasks) {
		const Shared<ObjectiveSavableTask> record = RecordOf(task);
		if (record->taskCompleted || !Counts(deed, task.taskId))
			continue;
		// Raises the count first and then compares: with 2 required, the first deed gives 1 and
		// leaves the task open, the second completes it.
		record->taskCompleted = ++record->taskCount >= task.requiredAmount;
		isCounted = true;
	}
	if (isCounted) {
		// The list reads the current goal, so it is drawn before CheckCompletion() can clear it.
		GameObjectiveUIManager::instance->ShowTasks();
		CheckCompletion();
	}
	return isCounted;
}

// Gives the rewards of a complete goal. The next goal comes when the player closes their panel.
void GameObjectiveManager::CheckCompletion() {
	if (!std::ranges::all_of(currentObjective->objectiveTasks, [this](const ObjectiveTask& task) { return RecordOf(task)->taskCompleted; }))
		return;
	// The goal itself stays in gameObjectives, so the reference remains valid. Until the next goal
	// is set, OnPerformTask() counts nothing.
	const GameObjective& goal = *std::exchange(currentObjective, nullptr);
	objectiveData->completedObjectiveIds.push_back(New<CompletedObjectives>());
	objectiveData->completedObjectiveIds.back()->objectiveId = goal.objectiveId;
	objectiveData->sequentialObjectiveIndex++;
	objectiveData->currentObjectiveId = "";
	Report(Format("Obj_{0}_cmpltd", goal.objectiveId));
	// Kept because the player's choice to double them comes later, from the panel.
	givenObjectiveRewards = goal.rewards;
	ShowRewards(goal.objectiveId, GiveRewards(goal.rewards));
}

// Shows the rewards once the player has left the computer.
Routine GameObjectiveManager::ShowRewards(std::string objectiveId, std::vector<RewardDisplay> rewards) {
	Await(Until([] { return !UIController::instance->IsAtComputer(); }));
	UIController::instance->EnableInGameRewardPanel(1, objectiveId, rewards, {this, &GameObjectiveManager::OnSuccessDoubleReward}, {this, &GameObjectiveManager::SetNewObjective});
}

void GameObjectiveManager::OnSuccessDoubleReward() {
	DoubleRewards(std::vector(givenObjectiveRewards));
	Report("ObjctvRwdDbld");
}
