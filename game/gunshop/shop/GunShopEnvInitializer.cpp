#include "game/gunshop/shop/GunShopEnvInitializer.h"

#include "engine/core/Register.h"
#include "game/gunshop/counters/GunShopCounterManager.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/shell/app/GameController.h"
#include "game/staff/EmployeeManager.h"

REGISTER(GunShopEnvInitializer)

Routine GunShopEnvInitializer::InitializeEnvironment() {
	GameController::instance->onOpenGunShop.Subscribe({GunShopManager::instance, &GunShopManager::OpenGunShop});
	Await(Start(GunShopManager::instance, &GunShopManager::InitializeGunShopData));
	Await(Start(GunShopCounterManager::instance, &GunShopCounterManager::InitializationGunShopCounterManager));
	Await(Start(EmployeeManager::Instance, &EmployeeManager::InitializeEmployeeData));
	ShowLoading("Setting Up Game");
	Await(NextFrame());
}
