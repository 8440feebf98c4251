/*
 * Counts the time that a young animal has lived in its stage, and lets it grow once the stage is
 * over. The time lies in the saved record, so a chick goes on growing after a load where it
 * stopped, while the length of the stage is not saved and is fetched anew for new and loaded
 * animals alike.
 */
#include "game/farm/animals/BabyChicken.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "game/farm/animals/AnimalAI.h"
#include "game/player/controls/PlayerController.h"

REGISTER(BabyChicken)

// Lets the player walk through a chick, which he would climb like a step otherwise.
void BabyChicken::OnFirstFrame() {
	AnimalBase::OnFirstFrame();
	const Ref<CharacterMotor> feet = PlayerController::instance ? PlayerController::instance->Find<CharacterMotor>() : none;
	// A chick as tall as the step height or taller keeps blocking the player.
	if (feet && animalCollider && animalCollider->WorldBounds().Size().y < feet->stepHeight)
		feet->Ignore(animalCollider);
}

void BabyChicken::InitializeData(Shared<AnimalSaveData> record) {
	AnimalBase::InitializeData(record);
	record->growthStage = AnimalGrowthStage::Baby;
	nextStageDuration = GetCurrentStageDuration();
}

void BabyChicken::OnSpawnSavedAnimal(Shared<AnimalSaveData> record) {
	AnimalBase::OnSpawnSavedAnimal(record);
	nextStageDuration = GetCurrentStageDuration();
}

void BabyChicken::UpdateLife() {
	saveData->nextProductionTime += FrameTime();
	if (saveData->nextProductionTime < nextStageDuration)
		return;
	saveData->nextProductionTime = 0;
	GrowToNextStage();
}
