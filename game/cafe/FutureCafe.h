/*
 * Gives other rooms cafe types to compile against, with methods that have no effect:
 * InitializeCafeData finishes at once, and the others have empty bodies.
 */
#pragma once
#include "engine/core/Asset.h"
#include "game/FutureManager.h"

// The cafe, as other rooms call it.

enum class CafeCustomerOrderCategory { TakeAway, DineIn };

struct RecipeIngredient {
	SpriteName itemSprite;
};
struct Recipe {
	std::string recipeName;
	std::vector<RecipeIngredient> requiredIngredients;
	int productSellingPrice = 0;
	SpriteName finalProductSprite;
};
class CafeCustomer : public Behaviour {
public:
	std::string customerName;
	int recipeID = 0;
	CafeCustomerOrderCategory cafeCustomerCategory = CafeCustomerOrderCategory::TakeAway;
};
class CafeManager : public FutureManager<CafeManager> {
public:
	// Starts empty, and no method here fills it, so check the size before indexing.
	std::vector<Recipe> allRecipes;
	// The co_return makes this a coroutine, so that it can return a Routine without doing any
	// work.
	Routine InitializeCafeData() { co_return; }
	void EnableCafeMachineCamera() {}
	void LeaveMachine() {}
	void LeaveCashCounter() {}
};
class CafeCustomerManager : public FutureManager<CafeCustomerManager> {
public:
	void OnAcceptCustomerInQueue(bool) {}
	void OnRejectCustomerInQueue() {}
};
