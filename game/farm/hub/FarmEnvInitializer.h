#pragma once
#include "game/start/EnvironmentInitializer.h"

// The farm's start.
class FarmEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;

private:
	void Connect();
};
