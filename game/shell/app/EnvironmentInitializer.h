#pragma once
#include "engine/core/Behaviour.h"

// Starts the managers of one map, in their order. The scene controller runs it while the loading screen is up.
class EnvironmentInitializer : public Behaviour {
public:
	virtual Routine InitializeEnvironment();
	virtual void SetActiveBusiness() {}
};
