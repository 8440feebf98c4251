#pragma once
#include "game/business/furniture/DeliveryRack.h"
#include "game/cafe/business/Recipe.h"

// A crate of food for the cafe's machines, or a tray of patties from the grill.
class CafeMachineItemDeliveryRack : public DeliveryRack {
public:
	IngredientType Ingredient() const { return IngredientType(itemId); }

protected:
	Ref<SceneObject> PieceFor(Ref<SceneObject> shown) override;
	void OnUnloaded() override;
};
