#pragma once
#include "game/business/Arrivals.h"

// Sends customers to the market while something stands there that nobody has wished for yet.
class FarmCustomerManager : public Arrivals {
public:
	static inline Ref<FarmCustomerManager> instance;

	int customerReachedAtCounter = 0; // since the map was opened

	void OnCreated() override { BecomeInstance(instance); }
	void OnCustomerReachedToCounter();

protected:
	bool TrySpawnCustomer() override;
};
