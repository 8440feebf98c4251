#include "game/services/offers/GameBoostersManager.h"

#include "engine/core/Register.h"

REGISTER(GameBoostersManager)

void GameBoostersManager::OnCreated() { Instance = this; }
Routine GameBoostersManager::InitializeGameBoosters() { co_return; }
void GameBoostersManager::TickBoosts() {  }
void GameBoostersManager::AddSpeedBoost(float) {  }
void GameBoostersManager::AddXPBooster(float) {  }
void GameBoostersManager::ExitSpeedBoost() {  }
void GameBoostersManager::RemoveXPBooster() {  }
void GameBoostersManager::EnableSpeedBootsInEnv(bool) {  }
void GameBoostersManager::EnableXPBootsInEnv(bool) {  }
