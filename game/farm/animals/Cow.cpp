/*
 * Lets the needs of a grown animal run on, and when milkingInterval seconds have passed, asks the
 * animal's CowAI to walk to a milking station.
 */
#include "game/farm/animals/Cow.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Animator.h"
#include "game/farm/animals/CowAI.h"

REGISTER(Cow)

void Cow::InitializeData(Shared<AnimalSaveData> record) {
	GrownAnimal::InitializeData(record);
	currentMilkingInterval = milkingInterval;
}

void Cow::UpdateLife() {
	GrownAnimal::UpdateLife();
	milkProductionTimer += FrameTime();
	if (objectDestroyed || milkProductionTimer < currentMilkingInterval)
		return;
	// Restarts even when the animal is busy or finds no station, so the next try comes a full
	// interval later.
	milkProductionTimer = 0;
	currentMilkingInterval = milkingInterval;
	IfThere(animalAI.As<CowAI>())->TryGoToMilkingStation();
}
