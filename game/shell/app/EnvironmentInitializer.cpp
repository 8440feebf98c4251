/*
 * Runs the start-up steps of a map as a routine: the base only waits a frame, while the desert
 * waits for the employee data before it shows the next loading text.
 */
#include "game/shell/app/EnvironmentInitializer.h"

#include "engine/core/Register.h"
#include "game/shell/app/GameManager.h"
#include "game/staff/EmployeeManager.h"

REGISTER(EnvironmentInitializer)
REGISTER(DesertEnvInitializer)

void EnvironmentInitializer::ShowLoading(const std::string& text) {
	GameManager::instance->EnableLoadingScreen(true, text);
}

Routine EnvironmentInitializer::InitializeEnvironment() {
	Await(NextFrame());
}

Routine DesertEnvInitializer::InitializeEnvironment() {
	Await(Start(EmployeeManager::Instance, &EmployeeManager::InitializeEmployeeData));
	ShowLoading("Setting Up Game");
	// Gives the new text a frame to appear before the routine ends.
	Await(NextFrame());
}
