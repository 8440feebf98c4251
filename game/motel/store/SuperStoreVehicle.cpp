/*
 * Lets the shopper out after parking, through the StoreArrivals that sent the car, which must be
 * set by then. If he can't come in yet, the car asks again at intervals.
 */
#include "game/motel/store/SuperStoreVehicle.h"

#include "engine/core/Register.h"
#include "game/business/customers/Customers.h"
#include "game/motel/store/StoreArrivals.h"

REGISTER(SuperStoreVehicle)

static constexpr float secondsInCar = 1, secondsUntilNextTry = 2;
static constexpr int mostTries = 15;

void SuperStoreVehicle::OnCreated() {
	VisitorCar::OnCreated();
	onParked.Subscribe({this, &SuperStoreVehicle::SpawnCustomer});
}

Routine SuperStoreVehicle::SpawnCustomer() {
	Await(Seconds(secondsInCar));
	Ref<Customers> shopper = arrivals->LetOut(customerSpawnPoint);
	// The first try was made above, so 14 remain: the car gives up after 1 + 14 * 2 = 29 seconds
	// and passes none on.
	for (int tries = 1; !shopper && tries < mostTries; tries++) {
		Await(Seconds(secondsUntilNextTry));
		shopper = arrivals->LetOut(customerSpawnPoint);
	}
	LetOut(shopper);
}
