#pragma once
#include "game/business/customers/Arrivals.h"

// Sends customers to the market while something stands there that nobody has wished for yet.
class FarmCustomerManager : public Arrivals {
public:
	static inline Ref<FarmCustomerManager> instance;

	Ref<SceneObject> FIELD(firstSpawnPoint); // near by, unseen from the hall: whoever opens the market doesn't wait long

	int customerReachedAtCounter = 0; // since the map was opened

	void OnCreated() override { BecomeInstance(instance); }
	void OnCustomerReachedToCounter();

protected:
	bool TrySpawnCustomer() override;
};
