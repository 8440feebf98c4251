#pragma once
#include "game/start/EnvironmentInitializer.h"

// The start of the gun shop's map: the shop, its counters, its staff.
class GunShopEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;
};
