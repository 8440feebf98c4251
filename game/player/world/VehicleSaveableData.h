#pragma once
#include "engine/core/Pose.h"
#include "engine/core/Record.h"

// A vehicle that the player bought.
struct VehicleSaveableData : Record {
	int FIELD(vehicleType) = 0;
	int FIELD(spawnPointIndex) = 0; // its number among the delivery places of this type
};

// Where a cart stands.
struct CartPlace : Record {
	Vec3 FIELD(position);
	Quat FIELD(rotation);
};

// The player's vehicles, saved under "VehiclesData".
struct VehiclesSaveableData : Record {
	std::vector<Shared<VehicleSaveableData>> FIELD(savedVehicles);
	std::vector<Shared<CartPlace>> FIELD(cartPlaces); // of the map's own cart, and then of those that were bought
};
