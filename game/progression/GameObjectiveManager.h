#pragma once
#include "game/FutureManager.h"

// Still to come: the objectives, a chain of small tasks beside the lessons.
class GameObjectiveManager : public FutureManager<GameObjectiveManager> {
public:
	void OnPerformTask(const std::string&) {}
	bool IsObjectiveActive() const { return false; }
};
