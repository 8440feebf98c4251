#pragma once
#include "engine/core/Asset.h"
#include "game/business/UnlockSign.h"

// One size of the gas station's tank. The player buys the next size at the computer.
class FuelTankCapacityLevel : public UnlockSign {
public:
	float FIELD(maxCapacity) = 500;
	SpriteName FIELD(fuelTankImg);

	void OnHoverItems() override {}
	void OnInteract() override {}

	void OnUpgradeAdWatched(std::string message);
	void OnNoAd(std::string message);
};
