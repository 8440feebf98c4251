/*
 * Describes the goods that the store sells beside animals: feed, water, packaging, furniture and
 * machines. Each class adds its own fields to the common ItemDatabase entry. Food and packaging
 * also provide a single-item prefab, which UnitOf hands out; for the other classes here UnitOf
 * returns none.
 */
#pragma once
#include "game/catalogue/ItemDatabase.h"
#include "game/catalogue/ItemTypes.h"

class FoodItemData : public ItemDatabase, public ISingleItemPrefabProvider {
public:
	FoodType FIELD(foodType) = FoodType::Feed;
	std::vector<AnimalType> FIELD(supportedAnimals);
	// If content leaves this unset, UnitOf returns none although the class is a provider.
	Ref<SceneObject> FIELD(singleItemPrefab);
	float FIELD(unitItemPurPrice) = 0;
	float FIELD(hungerRestore) = 0;
	MaterialName FIELD(feedMat); // on the feed in a tank
	Ref<SceneObject> GetSingleItemPrefab() const override { return singleItemPrefab; }
};

class WaterItemData : public ItemDatabase {
public:
	FoodType FIELD(foodType) = FoodType::Water;
	std::vector<AnimalType> FIELD(supportedAnimals);
	float FIELD(thirstRestore) = 0;
	MaterialName FIELD(waterMat);
};

class PackagingItemData : public ItemDatabase, public ISingleItemPrefabProvider {
public:
	PackagingType FIELD(packagingType) = PackagingType::EggCrate;
	std::vector<AnimalType> FIELD(supportedAnimals);
	Ref<SceneObject> FIELD(singleItemPrefab);
	int FIELD(storageCapacity) = 0;
	Ref<SceneObject> GetSingleItemPrefab() const override { return singleItemPrefab; }
};

class FurnitureItemData : public ItemDatabase {
public:
	FurnitureType FIELD(furnitureType) = FurnitureType::Coop;
};

class MachineItemData : public ItemDatabase {
public:
	MachineItemType FIELD(machineType) = MachineItemType::SellMachine;
};
