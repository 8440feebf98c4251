#pragma once
#include "game/start/EnvironmentInitializer.h"

// Starts the beach and its businesses, after the player's things have been put back.
class BeachEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;
	void SetActiveBusiness() override;

private:
	void Connect();
};
