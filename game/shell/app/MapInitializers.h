/*
 * Gives each map its start-up sequence as an override of one routine, so it can be run through the
 * base type.
 */
#pragma once
#include "game/shell/app/EnvironmentInitializer.h"

class FarmEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;
};

class BeachEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;
};

class DesertEnvInitializer : public EnvironmentInitializer {
public:
	Routine InitializeEnvironment() override;
};
