#pragma once
#include "game/shell/app/EnvironmentInitializer.h"

// The beach's start, with all its businesses.
class BeachEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;
};
