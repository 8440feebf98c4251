/*
 * Starts the managers of a map one after another behind the loading screen. Each map's routine
 * puts up texts, starts managers and usually lets a frame pass between two steps, which spreads
 * the work and gives the texts a chance to be drawn. The order of the lines is the order in which
 * the managers are started, so moving a line changes what is ready for those after it.
 */
#include "game/shell/app/MapInitializers.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafeManager.h"
#include "game/farm/eggs/EggManager.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/milk/CraftedItemManager.h"
#include "game/farm/security/FarmGuardManager.h"
#include "game/leisure/gym/GymManager.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/leisure/laundry/LaundryReceptionistManager.h"
#include "game/leisure/laundry/LaundrymanManager.h"
#include "game/logistics/storage/StorageRoomManager.h"
#include "game/logistics/storage/StoreRestockerManager.h"
#include "game/motel/guests/CleanerManager.h"
#include "game/motel/security/SecurityGuardManager.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/progression/tutorial/EnvSpecificTutorial.h"
#include "game/roadside/carwash/CarWasherManager.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/roadside/pool/PoolManager.h"
#include "game/services/offers/EnvRVRewardManager.h"
#include "game/shell/app/GameManager.h"
#include "game/staff/EmployeeManager.h"

REGISTER(EnvironmentInitializer)
REGISTER(FarmEnvInitializer)
REGISTER(BeachEnvInitializer)
REGISTER(DesertEnvInitializer)

static void ShowLoading(const std::string& text) {
	GameManager::instance->EnableLoadingScreen(true, text);
}

// Waits for a manager's start-up routine, and one more frame; a manager that this map lacks is passed over.
#define AwaitStart(manager, start) \
	if (const auto there = manager::instance) \
		Await(there->start()); \
	Await(NextFrame())

// Unlike AwaitStart, goes on after one frame without waiting for whatever `start` still does. The
// frame passes even if the manager is absent. Both macros expand to two statements, so an if or a
// loop without braces would cover only the first.
#define StartAndGoOn(manager, start) \
	IfThere(manager::instance)->start(); \
	Await(NextFrame())

// The fallback for a map without steps of its own. The single wait also makes this a coroutine;
// without it there would be nothing to return.
Routine EnvironmentInitializer::InitializeEnvironment() {
	Await(NextFrame());
}

// Eight frames pass even if every manager is absent: one for each of the seven steps, and one
// after the last text.
Routine FarmEnvInitializer::InitializeEnvironment() {
	ShowLoading("Loading Farm Data");
	AwaitStart(FarmManager, InitializeFarmData);
	AwaitStart(EnvRVRewardManager, InitializeData);
	ShowLoading("Loading Purchased Data");
	AwaitStart(FarmCustomerDataManager, InitializeData);
	AwaitStart(CraftedItemManager, InitializeData);
	ShowLoading("Loading Eggs Data");
	AwaitStart(EggManager, InitializeEggsData);
	// The guards are started before the employees' data, just as the beach map starts its staff
	// managers first.
	StartAndGoOn(FarmGuardManager, EnableAllSecurityUponLevelReached);
	AwaitStart(EmployeeManager, InitializeEmployeeData);
	ShowLoading("Setting Up Game");
	Await(NextFrame());
}

Routine BeachEnvInitializer::InitializeEnvironment() {
	ShowLoading("Loading Storage Data");
	AwaitStart(StorageRoomManager, InitializeStorageRoom);
	ShowLoading("Loading Gas Station Data");
	IfThere(GasStationManager::instance)->InitializeGasStationData();
	ShowLoading("Loading Super Store Data");
	AwaitStart(SuperStoreManager, InitializeStoreData);
	ShowLoading("Loading Pool Data");
	AwaitStart(PoolManager, InitializePoolData);
	ShowLoading("Loading Laundry Data");
	AwaitStart(LaundaryManager, InitializeLaundaryData);
	ShowLoading("Loading Gym Data");
	AwaitStart(GymManager, InitializeGymData);
	ShowLoading("Loading Car Washer Data");
	AwaitStart(CarWasherManager, InitializeCarWasherData);
	ShowLoading("Loading Cafe Data");
	AwaitStart(CafeManager, InitializeCafeData);

	ShowLoading("Loading Employees Data");
	// No frame is awaited here, so this call and the next one on the cleaners run in the same
	// frame.
	IfThere(CleanerManager::instance)->EnableAllCleanersUponRequiredLevelReached();
	StartAndGoOn(CleanerManager, EnableClanersRV);
	StartAndGoOn(StoreRestockerManager, EnableAllStoreRestockerUponRequiredLevelReached);
	StartAndGoOn(StoreRestockerManager, EnableRestockerRV);
	StartAndGoOn(SecurityGuardManager, EnableAllSceuritysUponRequiredLevelReached);
	StartAndGoOn(SecurityGuardManager, EnableSecurityGuardsRV);
	StartAndGoOn(LaundrymanManager, EnableAllLaundrymanUponRequiredLevelReached);
	StartAndGoOn(LaundrymanManager, EnableLaundrymanRV);
	StartAndGoOn(LaundryReceptionistManager, EnableAllLaundryReceptionistUponRequiredLevelReached);
	StartAndGoOn(LaundryReceptionistManager, EnableLaundryReceptionistRV);
	AwaitStart(EmployeeManager, InitializeEmployeeData);
	ShowLoading("Setting Up Game");
	Await(NextFrame());
	// Comes last, when the managers above have been started and a frame has passed since the final
	// text.
	IfThere(EnvSpecificTutorial::instance)->InitializeEnvTutorial();
}

// Sets no text before the employees' data, so the loading screen keeps the one it had. Takes two
// frames at the least.
Routine DesertEnvInitializer::InitializeEnvironment() {
	AwaitStart(EmployeeManager, InitializeEmployeeData);
	ShowLoading("Setting Up Game");
	Await(NextFrame());
}
