#pragma once
#include "engine/core/Record.h"

// One hired worker, as the save file keeps it. The worker holds the same record and counts the duty time down in it.
struct EmployeeSavableData : Record {
	int FIELD(employeeType) = 0;
	int FIELD(employeeId) = 0; // index in the department's avlEmployees
	int FIELD(employeeState) = 0;
	int FIELD(workPointIndex) = 0;
	float FIELD(remDutyTime) = 0; // seconds; -1 for a permanent worker, 0 for one hired for the session
	int FIELD(departmentID) = 0;
	bool FIELD(isPermanent) = false;
};

// All hired workers in the order of hiring, saved under "EmployeesData".
struct EmplayeesSaveData : Record {
	std::vector<Shared<EmployeeSavableData>> FIELD(savedEmployees);
};
