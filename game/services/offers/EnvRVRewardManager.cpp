#include "game/services/offers/EnvRVRewardManager.h"

#include "engine/core/Register.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"

REGISTER(EnvRVRewardManager)

void EnvRVRewardManager::OnCreated() {
	instance = this;
}

Routine EnvRVRewardManager::InitializeData() {
	GameController::instance->onTutorialInitialization.Subscribe({this, &EnvRVRewardManager::CheckTutorialIsCompleted});
	Await(NextFrame());
}

void EnvRVRewardManager::CheckTutorialIsCompleted() {
	if (GameTutorialManager::instance->IsAreaTutorialComplete("Farm_PlaceEggInCoop"))
		EnableEnvRVReward();
}

void EnvRVRewardManager::EnableEnvRVReward() {
	allEnvRVRewardParent->Activate();
}
