#pragma once
#include "game/FutureManager.h"

// A behaviour that knows how often something was done already, whenever that was: a goal may come after its deed.
class KnowsGoals {
public:
	virtual ~KnowsGoals() = default;
	virtual int CountDone(const std::string& task) const = 0; // -1: it is somebody else's
};

// Still to come: the objectives, a chain of small tasks beside the lessons.
class GameObjectiveManager : public FutureManager<GameObjectiveManager> {
public:
	void InitializeData() {}
	void SetNewObjective() {}
	bool OnPerformTask(const std::string&) { return false; } // it was the one to do now
	bool IsObjectiveActive() const { return false; }
};
