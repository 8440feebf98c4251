#pragma once
#include "engine/core/Record.h"

struct BusinessRecord;

// The gas station, as it is saved.
struct GasStationData : Record {
	float FIELD(maxReserve) = 500;
	float FIELD(reserveGas) = 0;
	float FIELD(inDeliveryFuel) = 0; // paid, and still to come
	float FIELD(unpaidFuel) = 0;     // in cars that haven't paid: after a restart they are gone, and it is back in the tank
	float FIELD(gasPrice) = 2;
	float FIELD(gasPurchasingPrice) = 1;
	int FIELD(servedCustomers) = 0;
	std::vector<int> FIELD(fuelMachinesRv);            // ads watched for each filling point
	std::vector<int> FIELD(activeFillingPointsIndex); // those that are bought
	int FIELD(currentTankCapacityLevel) = 0;
	int FIELD(totalAdsWatchedForTankUpgrade) = 0; // for the next level
	Shared<BusinessRecord> FIELD(state);
};
