/*
 * Lets callers use workers and staff pages where nobody can be hired: counts are 0, purchases are
 * refused, lookups find none and actions do nothing. A source can include either this or
 * EmployeeManager.h, since both define a class EmployeeManager.
 */
#pragma once
#include "engine/core/Asset.h"
#include "game/FutureManager.h"
#include "game/staff/EmployeeType.h"

// Workers and the computer's staff pages, as other rooms call them.

class EmployeeData : public Behaviour {
public:
	std::string employeeName;
	EmployeeType employeeType{};
	SpriteName displayImg;
};

class EmployeeManager : public FutureManager<EmployeeManager> {
public:
	// Ends as soon as it runs, so a caller that waits for it goes straight on.
	Routine InitializeEmployeeData() { co_return; }
	int GetDeptEmployeesCount(int) const { return 0; }
	bool CanPurchaseEmployee(int) const { return false; }
	void SpawnPermanentEmployee(int) {}
	Ref<EmployeeData> GetPermanentHiringEmployeeData(int) const { return none; }
};
class ManagementTabUIManager : public FutureManager<ManagementTabUIManager> {
public:
	Routine InitializeManagementTabs() { co_return; }
	void OnPressManagementTab(int) {}
	void OnLeveUpgrade() {}
};
class HiringStaffUIManager : public FutureManager<HiringStaffUIManager> {
public:
	Ref<SceneObject> FetchEmployeeDynamicBtn(const std::vector<std::string>&) const { return none; }
};
