/*
 * Brings the farm up in a fixed sequence behind a loading screen. Connect() subscribes the
 * managers to events, then each loading routine is awaited to its end before the next one starts,
 * so a later manager can rely on the data of the earlier ones. Changing the order of the awaits
 * changes what is ready for whom.
 */
#include "game/farm/hub/FarmEnvInitializer.h"

#include "engine/core/Register.h"
#include "game/farm/checkout/FarmCounterManager.h"
#include "game/farm/eggs/EggManager.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/milk/CraftedItemManager.h"
#include "game/farm/pens/PensManager.h"
#include "game/progression/LevelManager.h"
#include "game/security/ThiefManager.h"
#include "game/services/offers/EnvRVRewardManager.h"
#include "game/shell/app/GameController.h"
#include "game/staff/EmployeeManager.h"

REGISTER(FarmEnvInitializer)

Routine FarmEnvInitializer::InitializeEnvironment() {
	// Comes before the first Await, so that a level-up during loading already reaches the pens and
	// counters.
	Connect();
	ShowLoading("Loading Farm Data");
	Await(Start(FarmManager::instance, &FarmManager::InitializeFarmData));
	Await(Start(EnvRVRewardManager::instance, &EnvRVRewardManager::InitializeData));
	ShowLoading("Loading Purchased Data");
	Await(Start(FarmCustomerDataManager::instance, &FarmCustomerDataManager::InitializeData));
	Await(Start(CraftedItemManager::instance, &CraftedItemManager::InitializeData));
	ShowLoading("Loading Eggs Data");
	Await(Start(EggManager::instance, &EggManager::InitializeEggsData));
	Await(Start(EmployeeManager::instance, &EmployeeManager::InitializeEmployeeData));
	IfThere(ThiefManager::instance)->ReturnStolenMoney();
	ShowLoading("Setting Up Game");
	Await(NextFrame());
}

void FarmEnvInitializer::Connect() {
	const Ref<LevelManager> levels = LevelManager::instance;
	levels->onLevelUp.Subscribe({PensManager::instance, &PensManager::CheckAllPenLocksStatus});
	levels->onLevelUp.Subscribe({FarmCounterManager::instance, &FarmCounterManager::OnUpdateLevel});
	// The thief manager isn't started as part of the awaited sequence; its set-up waits until this
	// event fires.
	GameController::instance->onLessonsLetGo.Subscribe({ThiefManager::instance, &ThiefManager::InitializeThiefManager});
	ConnectOffers();
}
