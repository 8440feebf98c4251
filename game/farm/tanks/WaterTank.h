/*
 * Gives the shared tank its water side. The calls for drinking, consuming and refilling go
 * straight to AnimalTank, so a change to their rules belongs there and also reaches the feed tank.
 */
#pragma once
#include "game/farm/pens/PenPlacementSlot.h"
#include "game/farm/tanks/AnimalTank.h"

using WaterTankDrinkPoint = TankPoint;

// The water tank of a pen.
class WaterTank : public AnimalTank {
public:
	Shared<WaterTankDrinkPoint> RequestDrinkingPoint(Ref<AnimalAI> animal) { return RequestPoint(animal); }
	bool OnConsumeWater(int amount) { return Consume(amount); }
	// Only fullness counts here, whereas CanFillWater passes on the base's CanFill.
	bool CanAddWater() const { return !IsFull(); }
	bool CanFillWater() const { return CanFill(); }
	void OnRefillWater() { OnFilled(); }

	FarmContainerType GetContainerType() const override { return FarmContainerType::WaterTank; }
	PenSlotType GetSlotType() const override { return PenSlotType::Water; }

protected:
	const char* Kind() const override { return "Water"; }
	int RefillLevel() const override { return 39; }
	Ref<TankBottle> FindBottle(Ref<SceneObject> object) const override;
	bool MayTouch() override;
};
