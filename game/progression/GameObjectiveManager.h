#pragma once
#include "engine/core/Behaviour.h"
#include "game/progression/tutorial/ObjectiveReward.h"

// A behaviour that knows how often the player has done something before the goal about it came.
class KnowsGoals {
public:
	virtual ~KnowsGoals() = default;
	virtual int CountDone(const std::string& task) const = 0; // returns how often the player has done this; -1: another behaviour counts it
};

// A part of a goal, such as to clean two rooms.
struct ObjectiveTask {
	std::string FIELD(taskId);
	std::string FIELD(taskDescription);
	bool FIELD(considerPreviousProgress) = false; // true: what the player did before the goal came counts, too
	int FIELD(requiredAmount) = 1;
};

struct GameObjective {
	std::string FIELD(objectiveId);
	std::string FIELD(objectiveHeading);
	std::string FIELD(needs); // class of the business that the goal is about
	std::vector<ObjectiveTask> FIELD(objectiveTasks);
	std::vector<ObjectiveReward> FIELD(rewards);
};

// ---- saved records

struct ObjectiveSavableTask : Record {
	std::string FIELD(taskId);
	int FIELD(taskCount) = 0;
	bool FIELD(taskCompleted) = false;
};

struct CompletedObjectives : Record {
	std::string FIELD(objectiveId);
};

struct ObjectivesSavableData : Record {
	std::string FIELD(currentObjectiveId);      // "": no goal is shown
	int FIELD(sequentialObjectiveIndex) = -1;   // number of complete goals, less one
	std::vector<Shared<ObjectiveSavableTask>> FIELD(currentObjectiveTasks);
	std::vector<Shared<CompletedObjectives>> FIELD(completedObjectiveIds);
};

// The goals that follow the lessons, one at a time. Businesses report what the player did. A goal that is reached brings its rewards, and
// then the next one comes. A goal whose business isn't part of the game yet is left out until it is.
class GameObjectiveManager : public Behaviour {
public:
	static inline Ref<GameObjectiveManager> instance;

	std::vector<GameObjective> FIELD(gameObjectives);

	Shared<ObjectivesSavableData> objectiveData;
	const GameObjective* currentObjective = nullptr; // one of gameObjectives

	void OnCreated() override;
	void InitializeData();
	void SetNewObjective(); // shows the current goal, or the next one if there is none
	bool OnPerformTask(const std::string& task); // counts a deed; returns whether the current goal asks for it
	bool IsObjectiveActive() const { return currentObjective; }
	int CountOf(const ObjectiveTask& task) const { return RecordOf(task)->taskCount; }
	bool IsObjectiveCompleted(const std::string& objectiveId) const;

private:
	const GameObjective* FindNext() const;
	Shared<ObjectiveSavableTask> RecordOf(const ObjectiveTask& task) const;
	void CheckCompletion();
	Routine ShowRewards(std::string objectiveId, std::vector<RewardDisplay> rewards);
	void OnSuccessDoubleReward();

	std::vector<ObjectiveReward> givenObjectiveRewards; // rewards of the goal that was completed last
};
