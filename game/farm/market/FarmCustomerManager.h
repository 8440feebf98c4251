#pragma once
#include "game/business/customers/Arrivals.h"

// Sends customers to the market while there are items that no other customer has reserved.
class FarmCustomerManager : public Arrivals {
public:
	static inline Ref<FarmCustomerManager> instance;

	int customerReachedAtCounter = 0; // counted since the map was opened

	void OnCreated() override { BecomeInstance(instance); }
	void OnCustomerReachedToCounter();

protected:
	bool TrySpawnCustomer() override;
};
