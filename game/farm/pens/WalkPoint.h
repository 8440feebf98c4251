#pragma once
#include "game/farm/pens/AnimalPoint.h"

// A point in a pen to which one animal at a time walks.
struct WalkPoint : AnimalPoint {
	Ref<SceneObject> FIELD(pos);
};
