#pragma once
#include "game/FutureManager.h"

// Still to come: knows and saves every animal.
class AnimalManager : public FutureManager<AnimalManager> {
public:
	virtual Ref<SceneObject> GetFirstAnimal() const { return none; }
};
