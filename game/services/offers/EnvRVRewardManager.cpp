#include "game/services/offers/EnvRVRewardManager.h"

#include "engine/core/Register.h"

REGISTER(EnvRVRewardManager)

void EnvRVRewardManager::OnCreated() { instance = this; }
Routine EnvRVRewardManager::InitializeData() { co_return; }
void EnvRVRewardManager::CheckTutorialIsCompleted() {  }
void EnvRVRewardManager::EnableEnvRVReward() {  }
