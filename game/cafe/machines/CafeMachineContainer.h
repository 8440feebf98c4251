#pragma once
#include "game/business/counter/CounterCamera.h"
#include "game/business/furniture/DeliveryRack.h"
#include "game/cafe/business/Recipe.h"

// A machine's container for one ingredient. Each child is a place for a piece. While the player cooks, a tap takes a piece.
class CafeMachineContainer : public Behaviour, public TakesPieces, public ICounterThing {
public:
	IngredientType FIELD(ingredient) = IngredientType::Bun;
	bool FIELD(takesCrates) = true; // false: only the machine itself fills it
	float FIELD(layerHeight) = 0;   // metres between two layers of pieces, of which there can be any number; 0: there is only one layer

	Ref<DeliveryRack> onItsWay; // a tray that a chef is bringing: its pieces already count as lying here, also in saves

	int Count() const;
	bool IsFull() const { return !FreePlace(); }
	Ref<SceneObject> NextPiece() const;  // none: it is empty, or all pieces are on a burger
	void Fill(int count);                // adds the saved pieces after a restart
	void UseUp(Ref<SceneObject> piece);

	Ref<SceneObject> TakePiece(Ref<SceneObject> piece) override;
	Ref<CounterCamera> Counter() const override;
	void OnTapped() override;
	void OnCreated() override { placesInLayer = Object()->ChildCount(); }

private:
	Ref<SceneObject> FreePlace() const;
	Ref<SceneObject> AddPlaceAbove();

	int placesInLayer = 0;
};
