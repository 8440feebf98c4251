#pragma once
#include "engine/core/Pose.h"
#include "engine/core/Record.h"
#include "game/catalogue/ItemTypes.h"

enum class AnimalLocationType { None = -1, InPen, InCoop }; // None: carried, or loose outside every pen

struct AnimalLocationData {
	AnimalLocationType FIELD(locationType) = AnimalLocationType::InPen;
	int FIELD(penId) = -1;
	int FIELD(containerId) = -1; // number of the coop in which the animal sits
	int FIELD(slotIndex) = -1;
};

// The saved record of one animal. Its body and the save list hold the same record, so whatever happens to the animal is what
// the next save writes.
struct AnimalSaveData : Record {
	int FIELD(animalUniqueId) = -1;
	int FIELD(mainCatId) = -1;
	int FIELD(subCatId) = -1;
	int FIELD(itemId) = -1;
	AnimalGrowthStage FIELD(growthStage) = AnimalGrowthStage::Egg;
	float FIELD(hunger) = 0; // from 100, not hungry, down to 0, starving
	float FIELD(thirst) = 0;
	float FIELD(energy) = 0;
	float FIELD(health) = 0;
	Vec3 FIELD(position);
	Quat FIELD(rotation);
	float FIELD(nextProductionTime) = 0; // seconds that a young animal has lived in its stage
	AnimalLocationData FIELD(location);
};

struct AnimalsSaveableData : Record {
	std::vector<Shared<AnimalSaveData>> FIELD(animalsSaveData); // in the order in which the player got them

	void AddAnimal(Shared<AnimalSaveData> animal) { animalsSaveData.push_back(animal); }
	bool RemoveAnimalFromSaving(int id);
};
