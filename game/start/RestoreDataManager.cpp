/*
 * Carries a few purchases across a reset of the player's progress. SaveDataForRestore gathers them
 * from the stored records into this object, and RecoverRestoredData later writes them into the new
 * table and empties the store. The first must run while the old records can still be read, the
 * second once the new table exists.
 */
#include "game/start/RestoreDataManager.h"

#include "engine/core/Register.h"
#include "game/player/world/VehicleSaveableData.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/staff/EmployeeSavableData.h"
#include "game/staff/Employeestate.h"

#include <algorithm>

REGISTER(RestoreDataManager)

void RestoreDataManager::OnCreated() {
	if (BecomeInstance(instance))
		Object()->SurviveSceneLoads();
}

void RestoreDataManager::SaveDataForRestore() {
	CheckRemoveAds();
	KeepGameDataForSellMachine();
	KeepDataForVehicles();
	KeepPermanentEmployeeData();
}

void RestoreDataManager::CheckRemoveAds() {
	purchasedRemoveAds = PlayerDataManager::instance->IsRemoveAdsPurchased();
}

void RestoreDataManager::KeepGameDataForSellMachine() {
	const Shared<GameData> saved = PlayServicesManager::instance->FetchData<GameData>("_gameData");
	if (!saved || !saved->sellmachinePurchased)
		return;
	// A fresh record with just this flag, so the rest of the old game data doesn't come along.
	const Shared<GameData> kept = New<GameData>();
	kept->sellmachinePurchased = true;
	purchasedData["_gameData"] = kept;
}

void RestoreDataManager::KeepDataForVehicles() {
	const Shared<VehiclesSaveableData> saved = PlayServicesManager::instance->FetchData<VehiclesSaveableData>("VehiclesData");
	if (!saved || saved->savedVehicles.empty())
		return;
	saved->cartPlaces.clear(); // trolleys stand at their usual places in the new game
	purchasedData["VehiclesData"] = saved;
}

void RestoreDataManager::KeepPermanentEmployeeData() {
	const Shared<EmplayeesSaveData> saved = PlayServicesManager::instance->FetchData<EmplayeesSaveData>("EmployeesData");
	if (!saved)
		return;
	const Shared<EmplayeesSaveData> kept = New<EmplayeesSaveData>();
	// Null entries are dropped together with the temporary workers. The pointers are copied, not
	// the workers, so the state set below also changes the fetched records.
	std::copy_if(saved->savedEmployees.begin(), saved->savedEmployees.end(), std::back_inserter(kept->savedEmployees),
		[](const Shared<EmployeeSavableData>& employee) { return employee && employee->isPermanent; });
	for (const Shared<EmployeeSavableData>& employee : kept->savedEmployees)
		employee->employeeState = int(Employeestate::WaitingForWorkPlaceToUnlock); // nothing is unlocked in the new game; the worker takes the first free place
	// Without permanent workers there is no entry at all, so RecoverRestoredData leaves this key
	// alone.
	if (!kept->savedEmployees.empty())
		purchasedData["EmployeesData"] = kept;
}

void RestoreDataManager::RecoverRestoredData(RecordTable& save) {
	// The flag is assigned, not merged: without a SaveDataForRestore before it, this would switch
	// the purchase off.
	save.Get<PlayerData>("Player")->isRemoveAdPurchase = purchasedRemoveAds;
	for (const auto& [key, record] : purchasedData)
		save.Put(key, record);
	// The Keep methods return early without erasing, so old entries would otherwise turn up again
	// in the next reset.
	purchasedRemoveAds = false;
	purchasedData.clear();
}
