/*
 * Picks the one line that tells the player what the barn lacks. The trigger stores whether the
 * player is inside and then refreshes the line; the registry answers whether a rack and a machine
 * stand there, and the rack is asked for first.
 */
#include "game/farm/hub/StoreRoomManager.h"

#include "engine/core/Register.h"
#include "game/farm/hub/FarmManager.h"
#include "game/ui/UIController.h"

REGISTER(StoreRoomManager)

void StoreRoomManager::UpdateAroundStorageTrigger(bool isTrigger) {
	// Must be set before the update, which returns early while the flag is false.
	isPlayerAtStorageRoom = isTrigger;
	UpdateGameProgressBar(isTrigger);
}

void StoreRoomManager::UpdateGameProgressBar(bool isEntering) {
	constexpr int barnRacks = 2;
	// Leaving hides the bar without looking at the flag, while a refresh from elsewhere shows
	// nothing unless the player is inside.
	if (!isEntering)
		UIController::instance->DisableProgressBar();
	else if (!isPlayerAtStorageRoom)
		return;
	else if (!CheckStoreRackIsPlaced())
		ShowNeed("Place Store Rack In Barn", ComputerPage{StoreTab, CategoryName::Furniture, barnRacks});
	else if (!CheckSellMachineIsPlaced())
		ShowNeed("Place Sell Machine In Barn", ComputerPage{StoreTab, CategoryName::Machine});
	else
		ShowNeed("");
}

bool StoreRoomManager::CheckStoreRackIsPlaced() const { return bool(FarmManager::instance->GetFirstContainerOfType(FarmContainerType::StorageRack)); }
bool StoreRoomManager::CheckSellMachineIsPlaced() const { return bool(FarmManager::instance->GetFirstContainerOfType(FarmContainerType::SellMachine)); }
