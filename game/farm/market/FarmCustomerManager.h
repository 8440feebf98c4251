#pragma once
#include "game/business/customers/Arrivals.h"

// Sends customers to the market while there are items that no other customer has reserved.
class FarmCustomerManager : public Arrivals {
public:
	static inline Ref<FarmCustomerManager> instance;

	Ref<SceneObject> FIELD(firstSpawnPoint); // where the first customer starts: near the hall, so that the player doesn't wait long

	int customerReachedAtCounter = 0; // counted since the map was opened

	void OnCreated() override { BecomeInstance(instance); }
	void OnCustomerReachedToCounter();

protected:
	bool TrySpawnCustomer() override;
};
