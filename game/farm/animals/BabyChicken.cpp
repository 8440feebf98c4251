#include "game/farm/animals/BabyChicken.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "game/farm/animals/AnimalAI.h"

REGISTER(BabyChicken)

void BabyChicken::InitializeData(Shared<AnimalSaveData> record) {
	AnimalBase::InitializeData(record);
	record->growthStage = AnimalGrowthStage::Baby;
	nextStageDuration = GetCurrentStageDuration();
}

void BabyChicken::OnSpawnSavedAnimal(Shared<AnimalSaveData> record) {
	AnimalBase::OnSpawnSavedAnimal(record);
	nextStageDuration = GetCurrentStageDuration();
}

void BabyChicken::Live() {
	saveData->nextProductionTime += FrameTime();
	if (saveData->nextProductionTime < nextStageDuration)
		return;
	saveData->nextProductionTime = 0;
	GrowToNextStage();
}
