/*
 * Holds the start-up steps of maps: the base routine only waits a frame, while the desert one
 * prepares the workers. GameController waits for the routine before it starts lessons and play.
 */
#include "game/start/EnvironmentInitializer.h"

#include "engine/core/Register.h"
#include "game/services/offers/GameBoostersManager.h"
#include "game/services/offers/MonetizationManager.h"
#include "game/services/offers/Welcomebackreward.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/staff/EmployeeManager.h"

REGISTER(EnvironmentInitializer)
REGISTER(DesertEnvInitializer)

void EnvironmentInitializer::ShowLoading(const std::string& text) {
	GameManager::instance->EnableLoadingScreen(true, text);
}

void EnvironmentInitializer::ConnectOffers() {
	const Ref<GameController> game = GameController::instance;
	// Call this from InitializeEnvironment at the latest, since GameController raises this event
	// soon after that and a later subscriber would miss it.
	game->onTutorialInitialization.Subscribe({GameBoostersManager::instance, &GameBoostersManager::InitializeGameBoosters});
	game->onTutorialInitialization.Subscribe({MonetizationManager::instance, &MonetizationManager::InitilizeMonetizationManager});
	game->onLessonsLetGo.Subscribe({Welcomebackreward::instance, &Welcomebackreward::CheckForRewardPanel});
}

Routine EnvironmentInitializer::InitializeEnvironment() {
	Await(NextFrame());
}

Routine DesertEnvInitializer::InitializeEnvironment() {
	Await(Start(EmployeeManager::instance, &EmployeeManager::InitializeEmployeeData));
	ShowLoading("Setting Up Game");
	// Gives the new text a frame before GameController goes on.
	Await(NextFrame());
}
