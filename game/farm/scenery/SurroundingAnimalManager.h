#pragma once
#include "engine/core/Behaviour.h"

class WanderScript;

// Moves the animals that live around the farm, and plays the sound of one of them every now and then.
class SurroundingAnimalManager : public Behaviour {
public:
	std::vector<Ref<WanderScript>> FIELD(animals);
	float FIELD(minDelay) = 4; // seconds between two sounds
	float FIELD(maxDelay) = 12;

	void OnFirstFrame() override;
	void OnEveryFrame() override;
	Routine PlayRandomAnimalSounds();
};
