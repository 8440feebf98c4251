/*
 * Plays one visit as a single routine spread over many frames: a car drives in, a guest appears at
 * the last point of its path, and the car leaves when he is gone. The index picks both prefab and
 * path, so the two lists must match.
 */
#include "game/motel/walkins/VehicleController.h"

#include "engine/core/Register.h"
#include "game/business/cars/RoadVehicle.h"
#include "game/motel/walkins/Customer.h"

REGISTER(VehicleController)

void VehicleController::SpawnCar() { SpawnAndMoveCar(0); }

Routine VehicleController::SpawnAndMoveCar(int carIndex) {
	Await(Seconds(spawnInterval));
	const std::vector<Ref<SceneObject>> path = carPaths.at(std::size_t(carIndex)).pathPositions;
	const Ref<SceneObject> stop = path.back();
	const Ref<RoadVehicle> car = Spawn(carPrefabs.at(std::size_t(carIndex)), path.front()->Position(), path.front()->Rotation())->Find<RoadVehicle>();
	car->Object()->Activate();
	car->Drive(path);
	while (car->isDriving)
		Await(NextFrame());

	const int look = RandomInt(0, int(characterPrefabs.size()));
	const Ref<Customer> customer = Spawn(characterPrefabs[std::size_t(look)], stop->Position(), stop->Rotation())->Find<Customer>();
	customer->Object()->Activate();
	customer->InitilizeCustomer(stop);
	// Holds the car at the stop until the guest's reference becomes empty.
	while (customer)
		Await(NextFrame());

	car->Drive(Reversed(path));
	while (car->isDriving)
		Await(NextFrame());
	Destroy(car->Object());
}
