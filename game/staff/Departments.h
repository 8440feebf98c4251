#pragma once
#include "game/staff/EmployeeData.h"
#include "game/staff/Employeestate.h"

// Where one worker works, rests, comes from and goes to.
struct DepartmentsWorkPlace : Record {
	Ref<SceneObject> FIELD(workPoint);
	Ref<SceneObject> FIELD(spawnPoint);
	Ref<SceneObject> FIELD(restPoint);
	Ref<SceneObject> FIELD(leavingPoint);
	Ref<SceneObject> FIELD(place); // the till, pump, desk or machine to work at
	bool FIELD(isOccupied) = false;
	bool FIELD(isUnlocked) = false; // its business has opened it
};

// A trade of this map with its workplaces. Its place in the manager's list is the department's id.
struct Departments : Record {
	std::string FIELD(deptName);
	int FIELD(reqLevel) = 0;
	EmployeeType FIELD(deptEmployeeType) = EmployeeType::DairyCowCaretaker;
	Employeestate FIELD(defaultState) = Employeestate::MovingToWorkPlace; // of a new worker
	std::vector<Shared<EmployeeData>> FIELD(avlEmployees); // one kind, or at least three; the third kind can be hired for good
	Ref<SceneObject> FIELD(workplaces); // a child with a Workplace for each place to work
	std::vector<Shared<DepartmentsWorkPlace>> FIELD(departmentsWorkPlaces);
};
