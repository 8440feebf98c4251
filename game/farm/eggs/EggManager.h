#pragma once
#include "game/FutureManager.h"

// Still to come: knows and saves every egg.
class EggManager : public FutureManager<EggManager> {
public:
	Routine InitializeEggsData() { co_return; }
	virtual Ref<SceneObject> GetFirstEgg() const { return none; }
};
