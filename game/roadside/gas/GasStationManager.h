#pragma once
#include "game/FutureManager.h"

struct FuelTankCapacityLevel {
	int upgradePrice = 0;
};

// Still to come: the gas station and its tank.
class GasStationManager : public FutureManager<GasStationManager> {
public:
	std::vector<FuelTankCapacityLevel> fuelTankCapacityLevel;
	int currentTankCapacityLevel = 0;
	void InitializeGasStationData() {}
	bool IsMaxUpgradeCapacityReached() const { return true; }
	void UpgradeFuelCapacity() {}
	void UpgradeByAd() {}
};
