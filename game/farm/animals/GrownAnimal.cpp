/*
 * Makes a grown animal hungry and thirsty as time passes, and lets it die when its health is used
 * up. NeedSystem() runs with each life update and works directly on the save record, so the values
 * are stored with the game. At zero health, Die() takes the animal out of the farm's lists and
 * OnAnimalDeath() plays the end of its body.
 */
#include "game/farm/animals/GrownAnimal.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "game/farm/animals/AnimalAI.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/ui/Hud.h"

REGISTER(GrownAnimal)

static constexpr float needRate = 0.2f, starvingRate = 0.5f; // points lost each second

void GrownAnimal::InitializeData(Shared<AnimalSaveData> record) {
	AnimalBase::InitializeData(record);
	record->growthStage = AnimalGrowthStage::Adult;
}

bool GrownAnimal::CannotPick() const {
	return animalAI->IsEating() || animalAI->IsDrinking() || animalAI->IsCoopAssigned() || animalAI->IsStationAssigned();
}

void GrownAnimal::NeedSystem() {
	if ((animalAI && animalAI->AreNeedsFrozen()) || !AnimalManager::instance->AreNeedsAwake())
		return;
	AnimalSaveData& needs = *saveData;
	// A full need of 100 lasts 500 seconds at 0.2 a second. Health then falls by 0.5 a second,
	// from 100 to 0 in 200 seconds, and no faster if both needs are empty.
	needs.hunger = std::max(0.0f, needs.hunger - needRate * FrameTime());
	needs.thirst = std::max(0.0f, needs.thirst - needRate * FrameTime());
	if (needs.hunger > 0 && needs.thirst > 0)
		return;
	needs.health = std::max(0.0f, needs.health - starvingRate * FrameTime());
	if (needs.health == 0)
		Die();
}

void GrownAnimal::Die() {
	objectDestroyed = true;
	const char* const cause = saveData->hunger > 0 ? "thirst" : saveData->thirst > 0 ? "hunger" : "hunger and thirst";
	Say(Format("The {0} died due to {1}!", itemName, cause));
	AnimalManager::instance->RemoveAnimal(saveData->animalUniqueId);
	LeavePen();
	OnAnimalDeath();
}

void GrownAnimal::OnAnimalDeath() {
	constexpr float timeToRest = 4, timeToVanish = 0.4f;
	if (animalAI) {
		animalAI->Disable();
		animalAI->OnAIDeath();
		StopRoutines();
	}
	IfThere(agent)->Disable();
	IfThere(rb)->isKinematic = true;
	IfThere(animator)->SetFlag("Death", true);
	// Shrinking starts after 3.6 seconds and takes 0.4, so it ends just when the object is
	// destroyed at 4 seconds.
	ScaleTo(Object(), {}, timeToVanish).After(timeToRest - timeToVanish);
	Destroy(Object(), timeToRest);
}
