#pragma once
#include "game/business/CounterCamera.h"
#include "game/player/items/PlacableItem.h"

// A finished order. It stands at its machine, is carried to the delivery counter and waits there for its guest.
class CafeTray : public PlacableItem, public ICounterThing {
public:
	int recipeId = -1, machineId = -1;
	bool isXpGivenOnDelivery = false;

	void StandOn(Ref<SceneObject> place, float seconds = 0);
	bool IsLoose() const; // thrown away: nobody counts on it
	bool CanPickItem() override;

	// ---- a waiter fetches it

	int waiter = 0; // who has reserved it, 0: nobody
	bool TryReserve(int owner);
	void ReleaseReservation() { waiter = 0; }

	void OnCreated() override;
	void OnHoverItems() override;
	void OnInteract() override;
	void OnTapped() override; // by the cook, who takes it along

private:
	void Settle();
};
