#pragma once
#include "game/business/customers/Arrivals.h"

// Shoppers come to the supermarket as long as there is something for them on its racks: most on foot, some by car.
class StoreArrivals : public Arrivals {
public:
	std::vector<Ref<SceneObject>> FIELD(availableCars); // each with a SuperStoreVehicle
	Ref<CounterQueue> FIELD(parkingPoints);
	Ref<SceneObject> FIELD(vehicleRoutePoints); // each child is a way to the bays
	Ref<SceneObject> FIELD(exitRoutePoints);    // each child is a way from the bays

	Ref<Customers> LetOut(Ref<SceneObject> carDoor); // returns the shopper; none: the queues are full, or there is nothing to buy

protected:
	bool TrySpawnCustomer() override;

private:
	bool SendCar();

	int visits = 0, spawnedVehicleIndex = 0;
};
