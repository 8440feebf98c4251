#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Colour.h"
#include "engine/core/SceneObject.h"

// The ingredients of burgers. Each is also the itemID of its crate in the store.
enum class IngredientType { Bun, Tomato, Cheese, RawPatty, CookedPatty, Fries };

struct Ingredient {
	std::string FIELD(ingredientName); // "Cheese Slices"
	SpriteName FIELD(itemSprite);
	Ref<SceneObject> FIELD(piece); // in a machine
	Ref<SceneObject> FIELD(layer); // on a burger; its first child is where the next layer lies
	SoundName FIELD(layerSound); // played when it lands on the burger
	Colour FIELD(crumbs);        // colour of the crumbs that jump off
};

// A burger on the cafe's menu. Its ingredients are listed from bottom to top.
struct Recipe {
	std::string FIELD(recipeName);
	std::vector<IngredientType> FIELD(requiredIngredients);
	int FIELD(productSellingPrice) = 0;
	SpriteName FIELD(finalProductSprite);
	Ref<SceneObject> FIELD(finalItemPrefab); // on its tray
	ModelName FIELD(burger);                 // in the hands of a guest who eats it
};
