#pragma once
#include "game/farm/hub/FarmContainerType.h"
#include "game/farm/milk/CraftedItem.h"

class AnimalItemData;

// A bottle of milk, from a cow or from a goat.
class CowMilkBottle : public CraftedItem {
public:
	Ref<AnimalItemData> FIELD(animalItemData); // the kind of animal that gave the milk
	FarmContainerType FIELD(farmContainerType) = FarmContainerType::CowMilkBottle;

	void InitializeAsNew() override;
	void InitializeWithSaveData(Shared<CraftedItemSaveData> record) override;
	void CreateSaveItemData(Shared<CraftedItemSaveData> record) override;
	float CalculateSellingPrice() const override { return basePrice; }
	std::string GetDisplayName() override { return itemName; }
	FarmContainerType GetContainerType() const override { return farmContainerType; }
	AnimalType GetSourceAnimal() const;

	void OnHoverItems() override;

	void RestoreToMilkingStation(Shared<MilkBottleSaveData> record);
};
