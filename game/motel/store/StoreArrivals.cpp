/*
 * Brings in shoppers while a queue has room and free goods remain, and picks between a walker and
 * a car. A car calls back into LetOut() after parking, and the queues and goods are checked again
 * there, since both may have changed during the drive.
 */
#include "game/motel/store/StoreArrivals.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/business/EarningBoost.h"
#include "game/business/customers/CounterQueue.h"
#include "game/business/customers/Customers.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/motel/store/SuperStoreVehicle.h"

REGISTER(StoreArrivals)

static constexpr float untilPlace = 1, untilGoods = 5; // seconds until the next try, when the queues are full or there is nothing to buy
static constexpr int visitsPerCar = 3;

bool StoreArrivals::TrySpawnCustomer() {
	const Ref<CounterQueue> queue = FindQueue(queues);
	retryDelay = queue ? untilGoods : untilPlace;
	if (!queue || !SuperStoreManager::instance->CanAnybodyCome())
		return false;
	// Only attempts that pass the checks are counted, so the 3rd, 6th and 9th try a car. Without
	// an empty bay, SendCar() returns false and the shopper walks instead.
	return (++visits % visitsPerCar == 0 && SendCar()) || SpawnCustomer(queue);
}

bool StoreArrivals::SendCar() {
	const int bay = parkingPoints->GetEmptyCounterPoint();
	if (bay < 0)
		return false;
	const Ref<SceneObject> object = Spawn(availableCars.at(std::size_t(spawnedVehicleIndex)));
	spawnedVehicleIndex = (spawnedVehicleIndex + 1) % int(availableCars.size());
	object->Activate();
	const Ref<SuperStoreVehicle> car = object->Find<SuperStoreVehicle>();
	// Set before Visit(), because the parked car calls LetOut() through it.
	car->arrivals = this;
	car->wayOut = AnyOf(exitRoutePoints->Children())->Children();
	car->Visit(parkingPoints, bay, AnyOf(vehicleRoutePoints->Children())->Children());
	return true;
}

Ref<Customers> StoreArrivals::LetOut(Ref<SceneObject> carDoor) {
	const Ref<CounterQueue> queue = FindQueue(queues);
	if (!queue || !SuperStoreManager::instance->CanAnybodyCome())
		return none;
	// For this one spawn the car door is the only spawn point; the walkers' points are put back
	// right after.
	const std::vector<Ref<SceneObject>> onFoot = std::exchange(customerSpawnPoints, {carDoor});
	const Ref<SceneObject> shopper = SpawnCustomer(queue);
	customerSpawnPoints = onFoot;
	return shopper->Find<Customers>();
}
