#pragma once
#include "engine/core/Behaviour.h"
#include "game/catalogue/ItemTypes.h"

class MilkPen;
class UnlockSign;

// A place for one bottle beside a milking station.
struct MilkBottleSpawnPoint {
	Ref<SceneObject> FIELD(spawnTransform);
	int spawnedBottleId = -1;
	bool isOccupied = false; // true until the bottle stands in the market
};

// A platform on which a cow or a goat is milked. The player buys it at its lock board. An animal that sets out for the platform
// reserves it until the milking is over. The next animal comes when the bottles have been taken away.
class MilkingStationData : public Behaviour {
public:
	Ref<UnlockSign> FIELD(lock);
	Ref<SceneObject> FIELD(animalStandPoint);
	Ref<SceneObject> FIELD(employeeWorkPoint);
	Ref<SceneObject> FIELD(animalOutPoint); // a point behind the platform; unused
	Ref<SceneObject> FIELD(bottlePickPoint); // where a worker stands to fetch the bottles
	std::vector<MilkBottleSpawnPoint> FIELD(bottleSpawnPoints);
	int FIELD(maxBottlesPerSession) = 2;

	int penId = -1;
	int stationId = -1; // the station's index in the pen's list, and the number of its workplace
	AnimalType acceptedAnimalType = AnimalType::Cow;
	bool isOccupied = false;
	int currentAnimalId = -1;
	int currentEmployeeId = -1; // the worker who is milking here; -1: none
	int bottlesProducedThisSession = 0;
	Ref<SceneObject> cowEmployee; // the worker hired for this station

	bool IsUnlocked() const;
	bool IsAvailable() const;

	void AssignAnimal(int animalId);
	void ReleaseAnimal();

	bool HasAllSpawnPointIsUnoccupied() const;
	bool HasFreeSpawnPoint() const { return GetFreeSpawnPoint() >= 0; }
	int GetFreeSpawnPoint() const; // returns the index of a free place for a bottle; -1: there is none
	bool CanProduceMoreBottles() const;
	void OnBottleSpawned(int spawnPointIndex, int bottleId);
	void OnBottlePickedUp(int bottleId); // call it when the bottle stands in the market
	int GetSpawnIndexByBottleId(int bottleId) const;
	std::vector<int> GetSpawnedBottleIds() const;
};
