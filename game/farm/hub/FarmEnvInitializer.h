#pragma once
#include "game/start/EnvironmentInitializer.h"

// Starts the farm's managers in order.
class FarmEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;

private:
	void Connect();
};
