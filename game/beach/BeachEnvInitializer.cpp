#include "game/beach/BeachEnvInitializer.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafeManager.h"
#include "game/leisure/gym/GymManager.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/leisure/laundry/LaundryReceptionistManager.h"
#include "game/leisure/laundry/LaundrymanManager.h"
#include "game/logistics/storage/StorageRoomManager.h"
#include "game/logistics/storage/StoreRestockerManager.h"
#include "game/motel/guests/CleanerManager.h"
#include "game/motel/security/SecurityGuardManager.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/player/world/Playervehiclemanager.h"
#include "game/progression/tutorial/EnvSpecificTutorial.h"
#include "game/roadside/carwash/CarWasherManager.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/roadside/pool/PoolManager.h"
#include "game/staff/EmployeeManager.h"

REGISTER(BeachEnvInitializer)

Routine BeachEnvInitializer::InitializeEnvironment() {
	ShowLoading("Loading Storage Data");
	Await(Start(StorageRoomManager::instance, &StorageRoomManager::InitializeStorageRoom));
	ShowLoading("Loading Gas Station Data");
	IfThere(GasStationManager::instance)->InitializeGasStationData();
	ShowLoading("Loading Super Store Data");
	Await(Start(SuperStoreManager::instance, &SuperStoreManager::InitializeStoreData));
	ShowLoading("Loading Pool Data");
	Await(Start(PoolManager::instance, &PoolManager::InitializePoolData));
	ShowLoading("Loading Laundry Data");
	Await(Start(LaundaryManager::instance, &LaundaryManager::InitializeLaundaryData));
	ShowLoading("Loading Gym Data");
	Await(Start(GymManager::instance, &GymManager::InitializeGymData));
	ShowLoading("Loading Car Washer Data");
	Await(Start(CarWasherManager::instance, &CarWasherManager::InitializeCarWasherData));
	ShowLoading("Loading Cafe Data");
	Await(Start(CafeManager::instance, &CafeManager::InitializeCafeData));

	ShowLoading("Loading Employees Data");
	IfThere(CleanerManager::instance)->EnableAllCleanersUponRequiredLevelReached();
	Await(Start(CleanerManager::instance, &CleanerManager::EnableClanersRV));
	Await(Start(StoreRestockerManager::instance, &StoreRestockerManager::EnableAllStoreRestockerUponRequiredLevelReached));
	Await(Start(StoreRestockerManager::instance, &StoreRestockerManager::EnableRestockerRV));
	Await(Start(SecurityGuardManager::instance, &SecurityGuardManager::EnableAllSceuritysUponRequiredLevelReached));
	Await(Start(SecurityGuardManager::instance, &SecurityGuardManager::EnableSecurityGuardsRV));
	Await(Start(LaundrymanManager::instance, &LaundrymanManager::EnableAllLaundrymanUponRequiredLevelReached));
	Await(Start(LaundrymanManager::instance, &LaundrymanManager::EnableLaundrymanRV));
	Await(Start(LaundryReceptionistManager::instance, &LaundryReceptionistManager::EnableAllLaundryReceptionistUponRequiredLevelReached));
	Await(Start(LaundryReceptionistManager::instance, &LaundryReceptionistManager::EnableLaundryReceptionistRV));
	Await(Start(EmployeeManager::Instance, &EmployeeManager::InitializeEmployeeData));
	Await(Start(Playervehiclemanager::Instance, &Playervehiclemanager::InitializeVehicleData));
	ShowLoading("Setting Up Game");
	Await(NextFrame());
	IfThere(EnvSpecificTutorial::instance)->InitializeEnvTutorial();
}
