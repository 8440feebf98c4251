/*
 * Handles the outcome of an ad for a larger tank, and reports an upgrade only if the size is
 * unlocked afterwards.
 */
#include "game/roadside/gas/FuelTankCapacityLevel.h"

#include "engine/core/Register.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

REGISTER(FuelTankCapacityLevel)

void FuelTankCapacityLevel::OnUpgradeAdWatched(std::string) {
	OnAdWatched();
	if (isUnlocked)
		Report("fueltankupgradedbyrv");
}

void FuelTankCapacityLevel::OnNoAd(std::string message) {
	Report("fueltankupgradebyrvfailed");
	Say(message);
}
