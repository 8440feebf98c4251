#include "game/farm/hub/StoreRoomManager.h"

#include "engine/core/Register.h"
#include "game/farm/hub/FarmManager.h"
#include "game/ui/UIController.h"

REGISTER(StoreRoomManager)

void StoreRoomManager::UpdateAroundStorageTrigger(bool isTrigger) {
	isPlayerAtStorageRoom = isTrigger;
	UpdateGameProgressBar(isTrigger);
}

void StoreRoomManager::UpdateGameProgressBar(bool isEntering) {
	const Ref<UIController> screen = UIController::instance;
	if (!isEntering)
		screen->DisableProgressBar();
	else if (!isPlayerAtStorageRoom)
		return;
	else if (!CheckStoreRackIsPlaced())
		screen->UpdateGameProgressText(true, "Place Store Rack In Barn");
	else if (!CheckSellMachineIsPlaced())
		screen->UpdateGameProgressText(true, "Place Sell Machine In Barn");
	else
		screen->UpdateGameProgressText(false, "");
}

std::optional<ComputerPage> StoreRoomManager::PageForPlayer() const {
	constexpr int barnRacks = 2;
	if (!CheckStoreRackIsPlaced())
		return ComputerPage{StoreTab, CategoryName::Furniture, barnRacks};
	return CheckSellMachineIsPlaced() ? std::nullopt : std::optional(ComputerPage{StoreTab, CategoryName::Machine});
}

bool StoreRoomManager::CheckStoreRackIsPlaced() const { return bool(FarmManager::instance->GetFirstContainerOfType(FarmContainerType::StorageRack)); }
bool StoreRoomManager::CheckSellMachineIsPlaced() const { return bool(FarmManager::instance->GetFirstContainerOfType(FarmContainerType::SellMachine)); }
