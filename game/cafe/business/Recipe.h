#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Record.h"

struct RecipeIngredient {
	SpriteName itemSprite;
};

// What the cafe cooks, and of what.
struct Recipe {
	std::string recipeName;
	std::vector<RecipeIngredient> requiredIngredients;
	int productSellingPrice = 0;
	SpriteName finalProductSprite;
};
