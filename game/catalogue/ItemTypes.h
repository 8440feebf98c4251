/*
 * Lists the kinds by which catalogue records sort animals and goods.
 */
#pragma once

enum class AnimalType { Chicken, Duck, Goose, Turkey, Ostrich, Cow, Goat, Sheep, None };
enum class AnimalSex { Male, Female };
enum class AnimalGrowthStage { Egg, Baby, Juvenile, Adult };
enum class ProductionType { None, Eggs, Milk };
/* None is -1 because 0 is a real kind here, unlike in ProductionType. */
enum class CustomerItemType { None = -1, EggCrate = 0, CowMilkBottle = 1000, GoatMilkBottle = 1001 };
enum class FoodType { Feed, Water };
enum class PackagingType { EggCrate };
enum class FurnitureType { Coop, Feed, Water, Rack, CustomerRack };
enum class MachineItemType { SellMachine };
