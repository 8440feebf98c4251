#pragma once
#include "game/business/furniture/Reservable.h"
#include "game/player/items/PlacableItem.h"

// A finished order on its tray. It stands at its machine until the player or a waiter carries it to the delivery counter.
class CafeTray : public PlacableItem, public Reservable {
public:
	int recipeId = -1, machineId = -1;
	bool isXpGivenOnDelivery = false;

	void StandOn(Ref<SceneObject> place, float seconds = 0);
	bool IsLoose() const; // thrown somewhere: it counts for no order
	bool CanPickItem() override;

	void OnCreated() override;
	void OnHoverItems() override;
	void OnInteract() override;
	void ThrowPickedObjects() override;

protected:
	bool IsInUse() const override { return IsOnTheMove(); }

private:
	void Settle();
};
