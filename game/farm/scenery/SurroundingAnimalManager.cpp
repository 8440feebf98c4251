/*
 * Updates the listed animals every frame, while a routine started on the first frame plays their
 * sounds at random intervals.
 */
#include "game/farm/scenery/SurroundingAnimalManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/farm/scenery/WanderScript.h"

REGISTER(SurroundingAnimalManager)

void SurroundingAnimalManager::OnFirstFrame() {
	PlayRandomAnimalSounds();
}

void SurroundingAnimalManager::OnEveryFrame() {
	for (const Ref<WanderScript>& animal : animals)
		IfThere(animal)->SurroundingAnimalUpdate();
}

Routine SurroundingAnimalManager::PlayRandomAnimalSounds() {
	while (!animals.empty()) {
		const Ref<WanderScript> animal = AnyOf(animals);
		// One out of earshot is passed over, but the wait still follows, so silence can outlast
		// maxDelay.
		if (animal && animal->CanHearPlayer())
			animal->PlayRandomSound();
		Await(Seconds(RandomFloat(minDelay, maxDelay)));
	}
}
