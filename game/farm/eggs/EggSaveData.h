#pragma once
#include "engine/core/Pose.h"
#include "engine/core/Record.h"

enum class EggState { None = -1, OnGround, InNest, Incubating, Broken, InCrate };

// Where an egg is: in a pen, or in a slot of a crate, a coop or an incubator.
struct EggLocationData {
	int FIELD(penId) = -1;
	int FIELD(state) = 0; // an EggState
	int FIELD(onPlaceItemUniqueId) = -1; // number of the crate, coop or incubator that holds the egg
	int FIELD(containerMainCatId) = -1;
	int FIELD(containerSubCatId) = -1;
	int FIELD(containerItemId) = -1;
	int FIELD(slotIndex) = -1;
};

// The saved record of one egg. The egg and the save list hold the same record.
struct EggSaveData : Record {
	int FIELD(eggUniqueId) = -1;
	int FIELD(animalMainCatId) = -1; // the catalogue entry of the animal that laid it
	int FIELD(animalSubCatId) = -1;
	int FIELD(animalItemId) = -1;
	Vec3 FIELD(position);
	Quat FIELD(rotation);
	float FIELD(incubationElapsedTime) = 0;
	EggLocationData FIELD(eggLocation);

	bool IsIn(EggState state) const { return eggLocation.state == int(state); }
};

struct EggsSaveableData : Record {
	std::vector<Shared<EggSaveData>> FIELD(eggsSaveData);
	int FIELD(hurriedEggs) = 0; // eggs that hens have laid early, because a lesson waited for them

	void AddEgg(Shared<EggSaveData> saveData) { eggsSaveData.push_back(saveData); }
	bool RemoveEggFromSaving(int eggUniqueId) {
		return std::erase_if(eggsSaveData, [&](const Shared<EggSaveData>& egg) { return egg->eggUniqueId == eggUniqueId; }) > 0;
	}
};
