/*
 * Loads the data of the beach's businesses one after another and shows a text for the part that is
 * being loaded. InitializeEnvironment() is a routine: each Await holds it until the started
 * routine has ended, so a later manager can build on those before it. Calls through IfThere() are
 * plain ones, passed over when there is no such manager. SetActiveBusiness() is a step of its own,
 * which fills pages of the interface.
 */
#include "game/beach/BeachEnvInitializer.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafeManager.h"
#include "game/leisure/gym/GymManager.h"
#include "game/leisure/laundry/LaundaryManager.h"
#include "game/logistics/storage/StorageRoomManager.h"
#include "game/logistics/store/UpgradesUIManager.h"
#include "game/logistics/trucks/DeliveryTruckManager.h"
#include "game/logistics/trucks/DeliveryTruckUIManager.h"
#include "game/motel/guests/CustomerManager.h"
#include "game/motel/guests/ReceptionUIManager.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/player/world/TrolleyManager.h"
#include "game/progression/ChallengesManager.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/progression/tutorial/EnvSpecificTutorial.h"
#include "game/roadside/carwash/CarWasherManager.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/roadside/pool/PoolManager.h"
#include "game/security/ThiefManager.h"
#include "game/services/offers/EnvRVRewardManager.h"
#include "game/shell/app/GameController.h"
#include "game/staff/EmployeeManager.h"

REGISTER(BeachEnvInitializer)

Routine BeachEnvInitializer::InitializeEnvironment() {
	// Comes before the first Await, so that the handlers already stand if the event is raised
	// while the loading below goes on.
	Connect();
	ShowLoading("Loading Storage Data");
	Await(Start(StorageRoomManager::instance, &StorageRoomManager::InitializeStorageRoom));
	Await(Start(DeliveryTruckManager::instance, &DeliveryTruckManager::InitializeDeliveryTruckManager));
	Await(Start(RoomManager::instance, &RoomManager::InitlizeLoadingRoomProperties));
	// Guests come after the rooms, whose properties have been loaded by then.
	Await(Start(CustomerManager::instance, &CustomerManager::RestoreGuests));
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
	IfThere(ThiefManager::instance)->ReturnStolenMoney();

	ShowLoading("Loading Employees Data");
	Await(Start(EmployeeManager::instance, &EmployeeManager::InitializeEmployeeData));
	IfThere(TrolleyManager::instance)->InitilizeTrolleyManager();
	Await(Start(EnvRVRewardManager::instance, &EnvRVRewardManager::InitializeData));
	Await(Start(GameObjectiveManager::instance, &GameObjectiveManager::InitializeData));
	Await(Start(ChallengesManager::instance, &ChallengesManager::InitializeChallenges));
	ShowLoading("Setting Up Game");
	// Lets a frame pass, in which the new text can be drawn, before the tutorial is set up.
	Await(NextFrame());
	IfThere(EnvSpecificTutorial::instance)->InitializeEnvTutorial();
}

// Thieves and objectives don't begin with the loading, but when onLessonsLetGo is raised. The
// GameController has to exist by now, since its instance is used without IfThere().
void BeachEnvInitializer::Connect() {
	const Ref<GameController> game = GameController::instance;
	game->onLessonsLetGo.Subscribe({ThiefManager::instance, &ThiefManager::InitializeThiefManager});
	game->onLessonsLetGo.Subscribe({GameObjectiveManager::instance, &GameObjectiveManager::SetNewObjective});
	ConnectOffers();
}

// Fills the pages of the reception, the trucks and the upgrades.
void BeachEnvInitializer::SetActiveBusiness() {
	IfThere(ReceptionUIManager::instance)->InitializeRoomManagement();
	IfThere(DeliveryTruckUIManager::instance)->InitializeVehiclePanels();
	IfThere(UpgradesUIManager::instance)->InitializeUpgradePanels();
}
