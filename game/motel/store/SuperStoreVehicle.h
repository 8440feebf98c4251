#pragma once
#include "game/business/cars/VisitorCar.h"

class StoreArrivals;

// A shopper's car. The shopper stays in it until a till has room for him and there is something to buy, and drives off when that takes
// too long.
class SuperStoreVehicle : public VisitorCar {
public:
	Ref<StoreArrivals> arrivals;

	void OnCreated() override;

private:
	Routine SpawnCustomer();
};
