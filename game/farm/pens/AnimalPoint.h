#pragma once
#include "engine/core/Record.h"
#include "engine/core/SceneObject.h"

class AnimalAI;

// A point that one animal at a time can reserve.
struct AnimalPoint : Record {
	bool isOccupied = false;
	Ref<AnimalAI> occupyingAnimal;

	void Reserve(Ref<AnimalAI> animal) {
		isOccupied = true;
		occupyingAnimal = animal;
	}
	void Release() {
		isOccupied = false;
		occupyingAnimal = none;
	}
};
