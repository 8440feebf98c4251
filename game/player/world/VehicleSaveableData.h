#pragma once
#include "engine/core/Record.h"

// A vehicle that the player bought.
struct VehicleSaveableData : Record {
	int FIELD(vehicleType) = 0;
	int FIELD(spawnPointIndex) = 0; // among those of its type
};

// All of them, saved under "VehiclesData".
struct VehiclesSaveableData : Record {
	std::vector<Shared<VehicleSaveableData>> FIELD(savedVehicles);
};
