#pragma once
#include "game/farm/animals/AnimalAI.h"

// The brain of a young animal, which only stands idle and wanders.
class BabyChickenAI : public AnimalAI {
public:
	void OnDisabled() override { ReleaseAllPoints(); }
};
