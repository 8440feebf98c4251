#include "game/roadside/gas/FuelTankCapacityLevel.h"

#include "engine/core/Register.h"
#include "game/roadside/gas/GasStationData.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

REGISTER(FuelTankCapacityLevel)

void FuelTankCapacityLevel::OnHoverItems() {
	const int reserve = int(GasStationManager::instance->gasData->reserveGas);
	Hint(Format("Fuel {0}/{1}", reserve, maxCapacity));
}

void FuelTankCapacityLevel::OnUpgradeAdWatched(std::string) {
	OnAdWatched();
	if (isUnlocked)
		Report("fueltankupgradedbyrv");
}

void FuelTankCapacityLevel::OnNoAd(std::string message) {
	Report("fueltankupgradebyrvfailed");
	Say(message);
}
