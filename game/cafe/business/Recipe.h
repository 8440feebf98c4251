#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Colour.h"
#include "engine/core/SceneObject.h"

// What food is made of. In the store, the crate of each has the same number.
enum class IngredientType { Bun, Tomato, Cheese, RawPatty, CookedPatty, Fries };

struct Ingredient {
	std::string FIELD(ingredientName); // "Cheese Slices"
	SpriteName FIELD(itemSprite);
	Ref<SceneObject> FIELD(piece); // in a machine
	Ref<SceneObject> FIELD(layer); // on a burger; its first child is where the next layer lies
	SoundName FIELD(layerSound); // as it lands there
	Colour FIELD(crumbs);        // that jump off
};

// What the cafe cooks, and of what, from bottom to top.
struct Recipe {
	std::string FIELD(recipeName);
	std::vector<IngredientType> FIELD(requiredIngredients);
	int FIELD(productSellingPrice) = 0;
	SpriteName FIELD(finalProductSprite);
	Ref<SceneObject> FIELD(finalItemPrefab); // on its tray
	ModelName FIELD(burger);                 // in a hand
};
