#pragma once
#include "game/business/counter/CounterCamera.h"
#include "game/business/furniture/Reservable.h"
#include "game/player/items/PlacableItem.h"

// A finished order. It stands at its machine, is carried to the delivery counter and waits there for its guest.
class CafeTray : public PlacableItem, public ICounterThing, public Reservable {
public:
	int recipeId = -1, machineId = -1;
	bool isXpGivenOnDelivery = false;

	void StandOn(Ref<SceneObject> place, float seconds = 0);
	bool IsLoose() const; // thrown away: nobody counts on it
	bool CanPickItem() override;

	void OnCreated() override;
	void OnHoverItems() override;
	void OnInteract() override;
	void ThrowPickedObjects() override;
	void OnTapped() override; // by the cook, who takes it along

protected:
	bool IsInUse() const override;

private:
	void Settle();
};
