#include "game/farm/tanks/AnimalTank.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "game/farm/hub/FarmRecords.h"
#include "game/farm/tanks/FeedContainer.h"
#include "game/farm/tanks/WaterTank.h"
#include "game/logistics/catalogue/GoodsItemData.h"

#include <algorithm>

REGISTER(TankPoint)
REGISTER(AnimalTank)
REGISTER(FeedContainer)
REGISTER(WaterTank)

// ---- animals

bool AnimalTank::CanAssignToAnimal(int portion) const {
	return currentAmount >= portion * (GetOccupiedPointsCount() + 1) && !isPlacingDynamically;
}

Shared<TankPoint> AnimalTank::RequestPoint(Ref<AnimalAI> animal) {
	for (const Shared<TankPoint>& point : points)
		if (!point->isOccupied) {
			point->isOccupied = true;
			point->occupyingAnimal = animal;
			usageCounter++;
			return point;
		}
	return none;
}

void AnimalTank::ReleasePoint(Shared<TankPoint> point) {
	if (!point)
		return;
	point->isOccupied = false;
	point->occupyingAnimal = none;
	usageCounter--;
}

int AnimalTank::GetOccupiedPointsCount() const {
	return int(std::count_if(points.begin(), points.end(), [](const Shared<TankPoint>& point) { return point->isOccupied; }));
}

bool AnimalTank::Consume(int portion) {
	if (slotData->filledValue < portion)
		return false;
	slotData->filledValue = currentAmount = slotData->filledValue - portion;
	return true;
}
