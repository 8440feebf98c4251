/*
 * Brings up the gun shop's managers one after another while the game loads. The counter manager is
 * subscribed to its two events before the first wait, so an event raised during the loading
 * reaches it. Each start is awaited, so a manager can rely on those started before it.
 */
#include "game/gunshop/shop/GunShopEnvInitializer.h"

#include "engine/core/Register.h"
#include "game/gunshop/counters/GunShopCounterManager.h"
#include "game/gunshop/range/ShootingAreaManager.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/progression/LevelManager.h"
#include "game/shell/app/GameController.h"
#include "game/staff/EmployeeManager.h"

REGISTER(GunShopEnvInitializer)

Routine GunShopEnvInitializer::InitializeEnvironment() {
	LevelManager::instance->onLevelUp.Subscribe({GunShopCounterManager::instance, &GunShopCounterManager::OnUpdateLevel});
	GameController::instance->onTutorialInitialization.Subscribe({GunShopCounterManager::instance, &GunShopCounterManager::OnUpdateLevel});
	ConnectOffers();
	// Goes first, since it loads the shop's save data, including whether the shop is bought.
	Await(Start(GunShopManager::instance, &GunShopManager::InitializeGunShopData));
	Await(Start(GunShopCounterManager::instance, &GunShopCounterManager::InitializationGunShopCounterManager));
	Await(Start(GunsManager::instance, &GunsManager::InitializeRepairGunsData));
	Await(Start(ShootingAreaManager::instance, &ShootingAreaManager::InitializeShootingArea));
	Await(Start(EmployeeManager::instance, &EmployeeManager::InitializeEmployeeData));
	ShowLoading("Setting Up Game");
	Await(NextFrame());
}
