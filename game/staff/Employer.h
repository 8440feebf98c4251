#pragma once
#include "game/staff/EmployeeType.h"

#include <string>

// What a map's businesses know about hiring, for the rooms of all maps. A behaviour in the scene answers it.
class Employer {
public:
	virtual ~Employer() = default;

	// May somebody of this trade begin? When not, it tells the player itself what is missing.
	virtual bool MayHire(EmployeeType) { return true; }

	// An ad stand found somebody for this workplace, and makes room for him. The answer is told to the player: "Cashier hired".
	virtual std::string OnHiredByAd(EmployeeType, int /*workPlaceIndex*/) { return ""; }
};
