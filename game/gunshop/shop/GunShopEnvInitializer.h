#pragma once
#include "game/start/EnvironmentInitializer.h"

// Starts the managers of the gun shop's map in order.
class GunShopEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;
};
