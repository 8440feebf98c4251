#pragma once
#include "game/business/Arrivals.h"

// Shoppers come to the supermarket as long as there is something for them on its racks.
class StoreArrivals : public Arrivals {
protected:
	bool TrySpawnCustomer() override;
};
