/*
 * Gives each goods category its own store card. StoreItemUIBase fills in and runs the card, then
 * calls OnInitSpecific, where each class casts the shared itemData to its own item type and keeps
 * the result.
 */
#pragma once
#include "game/logistics/store/StoreItemUIBase.h"

class AnimalItemData;
class FoodItemData;
class FurnitureItemData;
class MachineItemData;
class PackagingItemData;

// The cards of each category.

class StoreItemUIAnimal : public StoreItemUIBase {
public:
	// Blanked together with eggTypeTxt when the item has no eggs.
	Ref<Label> FIELD(eggTypeHeadingTxt);
	Ref<Label> FIELD(eggTypeTxt);
	Ref<AnimalItemData> animalItemData;
	void OnInitSpecific() override;
};

class StoreItemUIFood : public StoreItemUIBase {
public:
	Ref<FoodItemData> foodItemData;
	void OnInitSpecific() override;
};

class StoreItemUIFurniture : public StoreItemUIBase {
public:
	Ref<FurnitureItemData> furnitureItemData;
	void OnInitSpecific() override;
};

class StoreItemUIMachine : public StoreItemUIBase {
public:
	Ref<MachineItemData> machineItemData;
	void OnInitSpecific() override;
};

class StoreItemUIPackaging : public StoreItemUIBase {
public:
	Ref<PackagingItemData> packagingItemData;
	void OnInitSpecific() override;
};
