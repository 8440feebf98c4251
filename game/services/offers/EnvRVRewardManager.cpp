/*
 * Listens for progress in the game and activates the parent of the coin chests once the player may
 * see ads; nothing here hides them again, and repeated calls just activate it anew.
 */
#include "game/services/offers/EnvRVRewardManager.h"

#include "engine/core/Register.h"
#include "game/shell/Permissions.h"
#include "game/shell/app/GameController.h"

REGISTER(EnvRVRewardManager)

void EnvRVRewardManager::OnCreated() {
	instance = this;
}

Routine EnvRVRewardManager::InitializeData() {
	GameController::instance->onProgress.Subscribe({this, &EnvRVRewardManager::CheckTutorialIsCompleted});
	Await(NextFrame());
}

void EnvRVRewardManager::CheckTutorialIsCompleted() {
	if (May(Permission::SeeAds))
		EnableEnvRVReward();
}

void EnvRVRewardManager::EnableEnvRVReward() {
	allEnvRVRewardParent->Activate();
}
