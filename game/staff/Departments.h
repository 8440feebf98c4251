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
	bool FIELD(isUnlocked) = false; // the workplace's sign is unlocked, or it has none
};

// A department of workers, such as cashiers, with its workplaces. Its index in EmployeeManager's list is its id.
struct Departments : Record {
	std::string FIELD(deptName);
	int FIELD(reqLevel) = 0;
	EmployeeType FIELD(deptEmployeeType) = EmployeeType::DairyCowCaretaker;
	Employeestate FIELD(defaultState) = Employeestate::MovingToWorkPlace; // of a new worker
	std::vector<Shared<EmployeeData>> FIELD(avlEmployees); // kinds of worker: one, or at least three. The only or the third one can be hired for good
	Ref<SceneObject> FIELD(workplaces); // the parent of the workplaces; each child has a Workplace
	std::vector<Shared<DepartmentsWorkPlace>> FIELD(departmentsWorkPlaces);
};
