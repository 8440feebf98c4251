#pragma once
#include "game/farm/pens/PenPlacementSlot.h"
#include "game/farm/tanks/AnimalTank.h"

using WaterTankDrinkPoint = TankPoint;

// The water tank of a pen.
class WaterTank : public AnimalTank {
public:
	Shared<WaterTankDrinkPoint> RequestDrinkingPoint(Ref<AnimalAI> animal) { return RequestPoint(animal); }
	bool OnConsumeWater(int amount) { return Consume(amount); }
	FarmContainerType GetContainerType() const override { return FarmContainerType::WaterTank; }
	PenSlotType GetSlotType() const override { return PenSlotType::Water; }
};
