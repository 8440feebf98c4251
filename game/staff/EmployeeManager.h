#pragma once
#include "engine/core/Behaviour.h"
#include "game/staff/Departments.h"
#include "game/staff/EmployeeSavableData.h"

#include <set>

class Employee;
class Workplace;

// All workers of this map: hires them for some days or for good, finds them again after a start, and knows who works where.
// A department is named by its place in the list, which isn't its trade: several may share one.
class EmployeeManager : public Behaviour {
public:
	static inline Ref<EmployeeManager> instance;

	std::vector<Shared<Departments>> FIELD(departments);

	std::vector<Ref<SceneObject>> spawnedEmployees; // in the order of hiring
	Shared<EmplayeesSaveData> saveData;
	Event<int, int> onHiredForAd; // for a day: his department and workplace
	Event<int> onWorthOffering; // a worker for good, as one of this department has just left

	void OnCreated() override;

	Routine InitializeEmployeeData();
	void LoadData();

	// ---- hiring

	void SpawnSavedEmployee(Shared<EmployeeSavableData> data);
	void SpawnNewEmployee(int deptId, int employeeIndex, int workPlaceIndex, float dutyDays);
	void SpawnPermanentEmployee(int deptId);
	Shared<EmployeeData> GetPermanentHiringEmployeeData(int deptId) const;
	bool CanPurchaseEmployee(int deptId) const; // is there a workplace that nobody has for good?
	void FireNonPermanentEmployee(int deptId, int workPlaceIndex);
	void OnRemoveEmployee(Ref<SceneObject> worker);
	void OnRemoveEmployeeData(Shared<EmployeeSavableData> data);

	// ---- workplaces; -1: there is none

	void ShowStands(); // opens what has been unlocked, and shows who would work there for an ad
	void SetDeptWorkPlaceLockState(int deptId, int workPlaceIndex, bool unlocked); // one without a Workplace
	bool IsWorkplaceUnlocked(int deptId, int workPlaceIndex) const;
	int GetWorkplaceIndex(int deptId) const; // free and unlocked
	int GetWorkplaceIndexByDeptId(int deptId) const; // for a worker who stays for good
	bool isWorkPlaceFreeAndUnlockYet(int deptId, Ref<Employee> worker); // moves there
	void ReassignData(int deptId, int workPlaceIndex, Ref<Employee> worker);

	// ---- who works here

	std::vector<Ref<Employee>> Workers(int deptId) const; // in the order of hiring
	bool IsEmployeePurchased(int deptId) const;
	bool isPermanentEmployexist(int deptId) const;
	bool IsAnyEmployeeExist(int deptId) const;
	int GetDeptEmployeesCount(int deptId) const;
	Ref<Employee> GetEmployeeByDeptIdAndWorkPlace(int deptId, int workPlaceIndex) const;
	int GetEmployeeIdByDeptId(int deptId, int workPlaceIndex); // and sends that worker home
	int GetHiredEmployeeCount(EmployeeType type) const;
	bool isAlreadyEmployeedSpawnedWithId(int deptId, int employeeId) const;
	int GetSpawnedEmployeeCount() const { return int(spawnedEmployees.size()); }

	bool CanDisplayIAPPermotionPanel(int deptId); // once in a session for each department

private:
	void Join(Ref<Workplace> workplace, int deptId);
	void BringBackToWork();
	int DepartmentOf(const EmployeeSavableData& data) const;
	Shared<Departments> Department(int deptId) const;
	int PermanentCount(int deptId) const;
	int FindFreeWorkPlace(int deptId, bool mustBeUnlocked) const;
	void Hire(Shared<EmployeeSavableData> data);
	Ref<SceneObject> Place(Shared<Departments> department, Shared<EmployeeSavableData> data);

	std::vector<Ref<Workplace>> places;
	std::set<int> promotedDepartments;
};
