#pragma once
#include "engine/core/Behaviour.h"
#include "game/progression/tutorial/ObjectiveReward.h"

// A behaviour that knows how often something was done already, whenever that was: a goal may come after its deed.
class KnowsGoals {
public:
	virtual ~KnowsGoals() = default;
	virtual int CountDone(const std::string& task) const = 0; // -1: it is somebody else's
};

// Something to do for a goal, such as to clean two rooms.
struct ObjectiveTask {
	std::string FIELD(taskId);
	std::string FIELD(taskDescription);
	bool FIELD(considerPreviousProgress) = false; // it also counts when it was done before
	int FIELD(requiredAmount) = 1;
};

struct GameObjective {
	std::string FIELD(objectiveId);
	std::string FIELD(objectiveHeading);
	std::string FIELD(needs); // the class of the business it is about
	std::vector<ObjectiveTask> FIELD(objectiveTasks);
	std::vector<ObjectiveReward> FIELD(rewards);
};

// ---- what is saved

struct ObjectiveSavableTask : Record {
	std::string FIELD(taskId);
	int FIELD(taskCount) = 0;
	bool FIELD(taskCompleted) = false;
};

struct CompletedObjectives : Record {
	std::string FIELD(objectiveId);
};

struct ObjectivesSavableData : Record {
	std::string FIELD(currentObjectiveId);      // empty: none
	int FIELD(sequentialObjectiveIndex) = -1;   // how many are complete, less one
	std::vector<Shared<ObjectiveSavableTask>> FIELD(currentObjectiveTasks);
	std::vector<Shared<CompletedObjectives>> FIELD(completedObjectiveIds);
};

// The goals that follow the lessons, one at a time. Businesses tell what the player did; a goal that is reached brings its rewards,
// and then the next one comes. One whose business this map doesn't have yet is passed over, and comes when it has.
class GameObjectiveManager : public Behaviour {
public:
	static inline Ref<GameObjectiveManager> instance;

	std::vector<GameObjective> FIELD(gameObjectives);

	Shared<ObjectivesSavableData> objectiveData;
	const GameObjective* currentObjective = nullptr; // one of gameObjectives

	void OnCreated() override;
	void InitializeData();
	void SetNewObjective(); // unless there is one; shows it
	bool OnPerformTask(const std::string& task); // it was done once more; true: it is one to do now
	bool IsObjectiveActive() const { return currentObjective; }
	int CountOf(const ObjectiveTask& task) const { return RecordOf(task)->taskCount; }
	bool IsObjectiveCompleted(const std::string& objectiveId) const;

private:
	const GameObjective* FindNext() const;
	Shared<ObjectiveSavableTask> RecordOf(const ObjectiveTask& task) const;
	void CheckCompletion();
	Routine ShowRewards(std::string objectiveId, std::vector<RewardDisplay> rewards);
	void OnSuccessDoubleReward();

	std::vector<ObjectiveReward> givenObjectiveRewards; // of the one completed last
};
