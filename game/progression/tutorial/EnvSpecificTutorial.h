#pragma once
#include "game/FutureManager.h"

// The hints of one map, such as the beach's.
class EnvSpecificTutorial : public FutureManager<EnvSpecificTutorial> {
public:
	void InitializeEnvTutorial() {}
};
