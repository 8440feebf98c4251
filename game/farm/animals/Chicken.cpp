#include "game/farm/animals/Chicken.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "game/farm/animals/AnimalAI.h"
#include "game/farm/animals/Coop.h"
#include "game/farm/hub/FarmManager.h"
#include "game/logistics/catalogue/AnimalItemData.h"

REGISTER(Chicken)

void Chicken::Live() {
	GrownAnimal::Live();
	eggLayTimer += FrameTime();
	if (objectDestroyed || eggLayTimer < eggLayInterval || !animalAI->IsWandering())
		return;
	eggLayTimer = 0;
}

void Chicken::LayEgg() {}

// Who sat on eggs goes on sitting.
void Chicken::OnSpawnSavedAnimal(Shared<AnimalSaveData> record) {
	GrownAnimal::OnSpawnSavedAnimal(record);
	if (record->location.locationType != AnimalLocationType::InCoop)
		return;
	const Ref<SceneObject> object = FarmManager::instance->GetCoop(record->location.containerId);
	if (const Ref<Coop> coop = object ? object->Find<Coop>() : none) {
		coop->PlaceAnimalInCoopOnLoad(this);
		return;
	}
	LogWarning("Coop {0} not found for sitting animal!", record->location.containerId);
	record->location = {AnimalLocationType::InPen, record->location.penId};
	GrownAnimal::OnSpawnSavedAnimal(record);
}
