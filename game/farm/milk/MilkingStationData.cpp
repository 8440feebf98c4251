/*
 * Keeps the state of one milking platform: the animal on it, the bottles made in this session and
 * the places where bottles stand. A session runs from AssignAnimal to ReleaseAnimal, and both
 * reset the count. OnBottleSpawned fills a place and OnBottlePickedUp empties it, independently of
 * the animal, so bottles can outlast the session. The platform takes a new animal only when it is
 * unlocked, unoccupied and cleared of bottles.
 */
#include "game/farm/milk/MilkingStationData.h"

#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"

#include <algorithm>

REGISTER(MilkingStationData)

static bool IsFree(const MilkBottleSpawnPoint& point) { return !point.isOccupied; }

bool MilkingStationData::IsUnlocked() const { return lock->isUnlocked; }
bool MilkingStationData::IsAvailable() const { return IsUnlocked() && !isOccupied && HasAllSpawnPointIsUnoccupied(); }

void MilkingStationData::AssignAnimal(int animalId) {
	isOccupied = true;
	currentAnimalId = animalId;
	bottlesProducedThisSession = 0;
}

void MilkingStationData::ReleaseAnimal() {
	isOccupied = false;
	currentAnimalId = -1;
	bottlesProducedThisSession = 0;
}

// ---- bottles

bool MilkingStationData::HasAllSpawnPointIsUnoccupied() const {
	// all_of is true for an empty list, so the first test is what keeps a station without bottle
	// places from counting as available.
	return !bottleSpawnPoints.empty() && std::all_of(bottleSpawnPoints.begin(), bottleSpawnPoints.end(), IsFree);
}

int MilkingStationData::GetFreeSpawnPoint() const {
	const auto free = std::find_if(bottleSpawnPoints.begin(), bottleSpawnPoints.end(), IsFree);
	return free == bottleSpawnPoints.end() ? -1 : int(free - bottleSpawnPoints.begin());
}

bool MilkingStationData::CanProduceMoreBottles() const {
	// Both limits apply. With a maximum of 2 and three places, the second bottle ends production
	// although a place is free; removing a bottle doesn't lower the count.
	return bottlesProducedThisSession < maxBottlesPerSession && HasFreeSpawnPoint();
}

void MilkingStationData::OnBottleSpawned(int spawnPointIndex, int bottleId) {
	// Covers the -1 that GetFreeSpawnPoint returns when all places are full: nothing is stored and
	// no bottle is counted.
	if (spawnPointIndex < 0 || spawnPointIndex >= int(bottleSpawnPoints.size()))
		return;
	MilkBottleSpawnPoint& point = bottleSpawnPoints[std::size_t(spawnPointIndex)];
	point.isOccupied = true;
	point.spawnedBottleId = bottleId;
	bottlesProducedThisSession++;
}

void MilkingStationData::OnBottlePickedUp(int bottleId) {
	if (const int place = GetSpawnIndexByBottleId(bottleId); place >= 0) {
		MilkBottleSpawnPoint& point = bottleSpawnPoints[std::size_t(place)];
		point.isOccupied = false;
		point.spawnedBottleId = -1;
	}
}

int MilkingStationData::GetSpawnIndexByBottleId(int bottleId) const {
	// Free places hold -1, so only the id of a real bottle gives a meaningful match.
	const auto found = std::find_if(bottleSpawnPoints.begin(), bottleSpawnPoints.end(), [=](const MilkBottleSpawnPoint& point) { return point.spawnedBottleId == bottleId; });
	return found == bottleSpawnPoints.end() ? -1 : int(found - bottleSpawnPoints.begin());
}

std::vector<int> MilkingStationData::GetSpawnedBottleIds() const {
	std::vector<int> ids;
	for (const MilkBottleSpawnPoint& point : bottleSpawnPoints)
		if (point.isOccupied && point.spawnedBottleId > 0)
			ids.push_back(point.spawnedBottleId);
	return ids;
}
