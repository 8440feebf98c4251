#pragma once
#include "game/business/customers/Arrivals.h"

// Shoppers come to the supermarket as long as there is something for them on its racks: most on foot, some by car.
class StoreArrivals : public Arrivals {
public:
	std::vector<Ref<SceneObject>> FIELD(availableCars); // each with a SuperStoreVehicle
	Ref<CounterQueue> FIELD(parkingPoints);
	Ref<SceneObject> FIELD(vehicleRoutePoints); // each child is a way to the bays
	Ref<SceneObject> FIELD(exitRoutePoints);    // and each of these one from there

	Ref<Customers> LetOut(Ref<SceneObject> carDoor); // none: there is no room for him, or nothing to buy

protected:
	bool TrySpawnCustomer() override;

private:
	bool SendCar();

	int visits = 0, spawnedVehicleIndex = 0;
};
