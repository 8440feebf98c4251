#pragma once
#include "engine/core/Pose.h"
#include "engine/core/Record.h"

// A vehicle that the player bought.
struct VehicleSaveableData : Record {
	int FIELD(vehicleType) = 0;
	int FIELD(spawnPointIndex) = 0; // index of the vehicle's delivery place, among those of this type
};

// The place of a trolley.
struct CartPlace : Record {
	Vec3 FIELD(position);
	Quat FIELD(rotation);
};

// The player's vehicles, saved under "VehiclesData".
struct VehiclesSaveableData : Record {
	std::vector<Shared<VehicleSaveableData>> FIELD(savedVehicles);
	std::vector<Shared<CartPlace>> FIELD(cartPlaces); // places of the map's own trolley, and then of those that were bought
};
