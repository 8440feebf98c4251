/*
 * Keeps one configuration for the whole program and refills it on the first call after the world's
 * number changes, so references to it stay valid while their values may change.
 */
#include "game/shell/Configuration.h"

#include "engine/core/Register.h"
#include "engine/core/Table.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"

#include <filesystem>

static const DataTable<Configuration> shipped("Configuration.json");

const Configuration& GameConfiguration() {
	static Configuration configuration;
	static int world = 0;
	if (std::exchange(world, World::Current().number) == World::Current().number)
		return configuration;

	// Starting from the shipped values drops overrides that were read for the previous world.
	configuration = *shipped;
	const std::string own = DataFolder() + "/Configuration.json";
	if (FileExists(own))
		ReadTable(std::filesystem::proximate(own, World::Current().contentFolder), *TypeOf<Configuration>(), &configuration);
	return configuration;
}
