#pragma once
#include "engine/core/Asset.h"
#include "game/business/UnlockSign.h"

// A size of the gas station's tank, on the tank itself. The computer sells it.
class FuelTankCapacityLevel : public UnlockSign {
public:
	float FIELD(maxCapacity) = 500;
	SpriteName FIELD(fuelTankImg);

	void OnHoverItems() override {}
	void OnInteract() override {}

	void OnUpgradeAdWatched(std::string message);
	void OnNoAd(std::string message);
};
