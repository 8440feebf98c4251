#include "game/ui/UIController.h"

#include "game/roadside/gas/GasStationManager.h"
#include "game/shell/PlayerDataManager.h"

void UIController::UpgradeFuelTankBtnClicked() {
	const Ref<GasStationManager> station = GasStationManager::instance;
	if (!station || station->IsMaxUpgradeCapacityReached())
		return;
	const int price = station->fuelTankCapacityLevel.at(std::size_t(station->currentTankCapacityLevel + 1)).upgradePrice;
	if (PlayerDataManager::instance->playerData->Money() < price) {
		EnableNoCashPanel();
		return;
	}
	Pay(price);
	station->UpgradeFuelCapacity();
	DisplayInstructions("Fuel Tank Capacity Increased!");
}

void UIController::UpgradeFuelTankByAd() {
	IfThere(GasStationManager::instance)->UpgradeByAd();
}

void UIController::UpgradeFuelCapacityUI() {}
