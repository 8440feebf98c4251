#pragma once
#include "engine/core/SceneObject.h"
#include "engine/core/Record.h"

class AnimalAI;

// A point in a pen to which one animal at a time walks.
struct WalkPoint : Record {
	Ref<SceneObject> FIELD(pos);
	bool isOccupied = false;
	Ref<AnimalAI> occupyingAnimal;
};
