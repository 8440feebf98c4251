#pragma once
#include "game/business/Business.h"
#include "game/cafe/business/Recipe.h"

enum class CafeMachineCategory { BurgerMachine, GrillMachine };

// Saves how much food lies in one container of a machine.
struct CafeItems {
	CafeMachineCategory FIELD(machineCategory) = CafeMachineCategory::BurgerMachine;
	int FIELD(machineId) = -1; // its number among machines of its category
	IngredientType FIELD(ingredient) = IngredientType::Bun;
	int FIELD(count) = 0;
};

// A finished order.
struct FinalProductSaved {
	int FIELD(machineId) = -1; // the burger machine that made it
	int FIELD(recipeId) = -1;
	int FIELD(delieveryCounterID) = -1; // its place on the delivery counter; -1: it is somewhere else, such as at its machine
	bool FIELD(isXpGivenOnDelivery) = false;
};

struct CafeSavableData : Record {
	Shared<BusinessRecord> FIELD(state);
	std::vector<int> FIELD(floorTilesTextureIds);
	std::vector<int> FIELD(ceilTilesTextureIds);
	std::vector<CafeItems> FIELD(placedItems);
	std::vector<FinalProductSaved> FIELD(finalProductsSaved);
	int FIELD(totalServedCustomers) = 0;
	int FIELD(servedWithPatties) = 0; // served guests who ordered a burger with a patty
};
