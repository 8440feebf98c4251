#pragma once
#include "engine/core/Behaviour.h"

// Where a car drives from the road to its stop.
struct CarPath {
	std::vector<Ref<SceneObject>> FIELD(pathPositions);
};

// Brings guests to a small motel, without queues, bays and keys: one car at a time brings a guest, waits for him, and drives
// back as it came. SpawnCar sends the first car; after each guest it is called again. It is on no map: at the beach,
// CustomerManager does this.
class VehicleController : public Behaviour {
public:
	static inline Ref<VehicleController> instance;

	std::vector<Ref<SceneObject>> FIELD(characterPrefabs); // each with a Customer
	std::vector<Ref<SceneObject>> FIELD(carPrefabs);       // each with a RoadVehicle
	std::vector<CarPath> FIELD(carPaths);                  // one for each car above
	float FIELD(spawnInterval) = 120;

	void OnCreated() override { BecomeInstance(instance); }

	void OPERATION(SpawnCar)();

private:
	Routine SpawnAndMoveCar(int carIndex);
};
