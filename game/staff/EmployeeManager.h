#pragma once
#include "game/FutureManager.h"
#include "game/staff/EmployeeData.h"
#include "game/staff/EmployeeType.h"

// Still to come: hires, places and saves all workers, department by department.
class EmployeeManager : public FutureManager<EmployeeManager> {
public:
	Routine InitializeEmployeeData() { co_return; }
	void SetDeptWorkPlaceLockState(EmployeeType, int, bool) {}
	int GetDeptEmployeesCount(int) const { return 0; }
	bool CanPurchaseEmployee(int) const { return false; }
	void SpawnPermanentEmployee(int) {}
	Ref<EmployeeData> GetPermanentHiringEmployeeData(int) const { return none; }
};
