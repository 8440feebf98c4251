#pragma once
#include "game/FutureManager.h"
#include "game/cafe/business/Recipe.h"

// Still to come: the cafe with its recipes, machines and furniture.
class CafeManager : public FutureManager<CafeManager> {
public:
	std::vector<Recipe> allRecipes;
	Routine InitializeCafeData() { co_return; }
	void EnableCafeMachineCamera() {}
	void LeaveMachine() {}
	void LeaveCashCounter() {}
};
