#pragma once
#include "engine/core/Record.h"

struct BusinessRecord;

// The gas station, as it is saved.
struct GasStationData : Record {
	float FIELD(maxReserve) = 500;
	float FIELD(reserveGas) = 0;
	float FIELD(inDeliveryFuel) = 0; // fuel that is paid, and still to be delivered
	float FIELD(unpaidFuel) = 0;     // fuel in cars that haven't paid. After a restart these cars are gone, and the fuel is back in the tank.
	float FIELD(gasPrice) = 2;
	float FIELD(gasPurchasingPrice) = 1;
	int FIELD(servedCustomers) = 0;
	std::vector<int> FIELD(fuelMachinesRv);            // ads watched for each filling point
	std::vector<int> FIELD(activeFillingPointsIndex); // the filling points that are bought
	int FIELD(currentTankCapacityLevel) = 0;
	int FIELD(totalAdsWatchedForTankUpgrade) = 0; // ads watched for the next size of the tank
	Shared<BusinessRecord> FIELD(state);
};
