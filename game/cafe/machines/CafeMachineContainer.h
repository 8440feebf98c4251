#pragma once
#include "game/business/counter/CounterCamera.h"
#include "game/business/furniture/DeliveryRack.h"
#include "game/cafe/business/Recipe.h"

// One kind of food in a machine: each child is a place for a piece. A cook's tap takes one.
class CafeMachineContainer : public Behaviour, public TakesPieces, public ICounterThing {
public:
	IngredientType FIELD(ingredient) = IngredientType::Bun;
	bool FIELD(takesCrates) = true; // else only the machine itself fills it
	float FIELD(layerHeight) = 0;   // metres; more pieces lie in layers above the first. 0: there is only one, and it can be full

	Ref<DeliveryRack> onItsWay; // a chef brings it: its pieces count as if they lay here, also for a save

	int Count() const;
	bool IsFull() const { return !FreePlace(); }
	Ref<SceneObject> NextPiece() const;  // none: the others are on a burger
	void Fill(int count);                // at once, as it was saved
	void UseUp(Ref<SceneObject> piece);

	Ref<SceneObject> TakePiece(Ref<SceneObject> piece) override;
	void OnTapped() override;
	void OnCreated() override { placesInLayer = Object()->ChildCount(); }

private:
	Ref<SceneObject> FreePlace() const;
	Ref<SceneObject> AddPlaceAbove();

	int placesInLayer = 0;
};
