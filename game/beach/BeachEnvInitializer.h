#pragma once
#include "game/start/EnvironmentInitializer.h"

// The beach's start, with all its businesses. What the player put down stands there already.
class BeachEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;
	void SetActiveBusiness() override;

private:
	void Connect();
};
