/*
 * Describes the animals that the store sells, their growth and what they yield. An AnimalItemData
 * holds its stages by value and refers to one production record, which can be of the egg or the
 * milk type; the egg type refers to a further record for the egg itself.
 */
#pragma once
#include "game/catalogue/ItemDatabase.h"
#include "game/catalogue/ItemTypes.h"

struct AnimalGrowthStageData {
	AnimalGrowthStage FIELD(stage) = AnimalGrowthStage::Egg;
	Ref<SceneObject> FIELD(prefab);
	float FIELD(duration) = 0;
};

// Describes the products of an animal, such as eggs or milk.
struct AnimalProductionData : Record {
	// The derived records leave this at None, so content has to name the kind.
	ProductionType FIELD(productionType) = ProductionType::None;
};

struct EggData : Record {
	int FIELD(eggID) = 0;
	std::string FIELD(eggName);
	SpriteName FIELD(eggIcon);
	Ref<SceneObject> FIELD(eggPrefab);
	std::vector<Ref<SceneObject>> FIELD(brokenEggPrefabs);
	float FIELD(sellPrice) = 0;
	float FIELD(incubationTimeInCoop) = 0; // seconds
	float FIELD(incubationTimeInIncubator) = 0;
};

struct EggProductionData : AnimalProductionData {
	Shared<EggData> FIELD(eggData);
	// A rate, not an interval: 0.5 means one egg in two hours.
	float FIELD(eggsPerHour) = 0;
	bool FIELD(needsIncubation) = false;
	bool FIELD(animalSitsOnEggs) = false;
};

struct MilkBottleData {
	std::string FIELD(bottleName);
	CustomerItemType FIELD(bottleType) = CustomerItemType::None;
	SpriteName FIELD(bottleIcon);
	Ref<SceneObject> FIELD(bottlePrefab);
	float FIELD(sellPrice) = 0;
};

struct MilkProductionData : AnimalProductionData {
	MilkBottleData FIELD(milkData);
	// Together with the next field this sets the yield: by default two bottles for each interval
	// of 15.
	float FIELD(milkingInterval) = 15;
	int FIELD(bottlesPerMilking) = 2;
};

class AnimalItemData : public ItemDatabase {
public:
	AnimalType FIELD(animalType) = AnimalType::Chicken;
	AnimalSex FIELD(sex) = AnimalSex::Male;
	// These flags say which needs the animal has, the rates below how fast they drain. The rates
	// start at 0, so content has to set them too.
	bool FIELD(needsFood) = true;
	bool FIELD(needsWater) = true;
	bool FIELD(needsMedicine) = true;
	float FIELD(hungerDrainPerHour) = 0;
	float FIELD(thirstDrainPerHour) = 0;
	float FIELD(healthDrainPerHour) = 0;
	// A single record in spite of the plural name.
	Shared<AnimalProductionData> FIELD(productions);
	std::vector<AnimalGrowthStageData> FIELD(growthStages);
	CustomerItemType FIELD(customerItemType) = CustomerItemType::None; // the market's kind of goods from this animal
};
