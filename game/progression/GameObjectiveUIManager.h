#pragma once
#include "game/FutureManager.h"

// Still to come: the card that shows an objective.
class GameObjectiveUIManager : public FutureManager<GameObjectiveUIManager> {
public:
	void InitializeUI() {}
	void DisplayObjective(bool) {}
};
