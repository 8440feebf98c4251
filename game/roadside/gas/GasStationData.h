#pragma once
#include "engine/core/Record.h"

// The gas station, as its old file "_GasData" keeps it.
struct GasStationData : Record {
	float FIELD(maxReserve) = 500;
	float FIELD(reserveGas) = 0;
	float FIELD(inDeliveryFuel) = 0;
	float FIELD(gasPrice) = 2;
	float FIELD(gasPurchasingPrice) = 1;
	int FIELD(servedCustomers) = 0;
	std::vector<int> FIELD(fuelMachinesRv);            // ads watched for each filling point
	std::vector<int> FIELD(activeFillingPointsIndex); // those that are bought
	int FIELD(currentTankCapacityLevel) = 0;
	int FIELD(totalAdsWatchedForTankUpgrade) = 0;
};
