/*
 * Gives three managers whose actions do nothing: their methods are empty, their routines end at
 * once, the fuel tank counts as fully upgraded, and buying the pool returns false.
 */
#pragma once
#include "game/FutureManager.h"

// Gas station, car wash and pool, as other rooms call them.

struct FuelTankCapacityLevel {
	int upgradePrice = 0;
};
class GasStationManager : public FutureManager<GasStationManager> {
public:
	std::vector<FuelTankCapacityLevel> fuelTankCapacityLevel;
	int currentTankCapacityLevel = 0;
	void InitializeGasStationData() {}
	// Holds whatever currentTankCapacityLevel and the list of levels contain.
	bool IsMaxUpgradeCapacityReached() const { return true; }
	void UpgradeFuelCapacity() {}
	void UpgradeByAd() {}
};
class CarWasherManager : public FutureManager<CarWasherManager> {
public:
	// The co_return makes this a coroutine; without it, the body would end without returning a
	// Routine.
	Routine InitializeCarWasherData() { co_return; }
	void ShowCarDust() {}
	void OnRotateWaterNozle() {}
};
class PoolManager : public FutureManager<PoolManager> {
public:
	int inactiveCountofInnerTiles = 0, inactiveCountofOuterTiles = 0;
	Routine InitializePoolData() { co_return; }
	bool OnPurchasePool() { return false; }
	void OnRemoveDustBinTrash() {}
	void OnRemoveMopDust() {}
	void CheckPoolProgress(bool) {}
	void SetInnerTileItemId(int, int) {}
	void SetOuterTileItemId(int, int) {}
};
