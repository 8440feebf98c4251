#pragma once
#include "game/shell/app/EnvironmentInitializer.h"

// The farm's start.
class FarmEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;

private:
	void Connect();
};
