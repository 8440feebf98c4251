#pragma once
#include "engine/core/Behaviour.h"
#include "game/staff/Departments.h"
#include "game/staff/EmployeeSavableData.h"

#include <set>

class Employee;
class Workplace;

// Hires the workers of this map for some days or for good, spawns them again after a restart, and knows who works where.
// `deptId` is an index in `departments`, and not an EmployeeType: several departments may have the same type.
class EmployeeManager : public Behaviour {
public:
	static inline Ref<EmployeeManager> instance;

	std::vector<Shared<Departments>> FIELD(departments);

	std::vector<Ref<SceneObject>> spawnedEmployees; // in the order of hiring
	Shared<EmplayeesSaveData> saveData;
	Event<int, int> onHiredForAd; // a worker was hired for a day: department and workplace
	Event<int> onWorthOffering; // a worker of this department has left: offer the player a permanent one

	void OnCreated() override;

	Routine InitializeEmployeeData();
	void LoadData();

	// ---- hiring

	void SpawnSavedEmployee(Shared<EmployeeSavableData> data);
	void SpawnNewEmployee(int deptId, int employeeIndex, int workPlaceIndex, float dutyDays);
	void SpawnPermanentEmployee(int deptId);
	Shared<EmployeeData> GetPermanentHiringEmployeeData(int deptId) const;
	bool CanPurchaseEmployee(int deptId) const; // whether there is a workplace without a permanent worker
	void FireNonPermanentEmployee(int deptId, int workPlaceIndex);
	void OnRemoveEmployee(Ref<SceneObject> worker);
	void OnRemoveEmployeeData(Shared<EmployeeSavableData> data);

	// ---- workplaces

	void ShowStands(); // updates which workplaces are unlocked, and shows the workers for hire at the free ones
	void SetDeptWorkPlaceLockState(int deptId, int workPlaceIndex, bool unlocked); // for a workplace without a Workplace behaviour
	bool IsWorkplaceUnlocked(int deptId, int workPlaceIndex) const;
	int GetWorkplaceIndex(int deptId) const; // the first that is free and unlocked; -1: none
	int GetWorkplaceIndexByDeptId(int deptId) const; // the one that a new permanent worker takes; -1: none
	bool isWorkPlaceFreeAndUnlockYet(int deptId, Ref<Employee> worker); // if so, moves the worker there
	void ReassignData(int deptId, int workPlaceIndex, Ref<Employee> worker);

	// ---- who works here

	std::vector<Ref<Employee>> Workers(int deptId) const; // in the order of hiring
	bool IsEmployeePurchased(int deptId) const;
	bool isPermanentEmployexist(int deptId) const;
	bool IsAnyEmployeeExist(int deptId) const;
	int GetDeptEmployeesCount(int deptId) const;
	Ref<Employee> GetEmployeeByDeptIdAndWorkPlace(int deptId, int workPlaceIndex) const;
	int GetEmployeeIdByDeptId(int deptId, int workPlaceIndex); // sends a worker hired for some days home, and returns the employeeId; -1: none
	int GetHiredEmployeeCount(EmployeeType type) const;
	bool isAlreadyEmployeedSpawnedWithId(int deptId, int employeeId) const;
	int GetSpawnedEmployeeCount() const { return int(spawnedEmployees.size()); }

	bool CanDisplayIAPPermotionPanel(int deptId); // once in a session for each department

private:
	void AddWorkplace(Ref<Workplace> workplace, int deptId);
	void ReturnToWork();
	int DepartmentOf(const EmployeeSavableData& data) const;
	Shared<Departments> Department(int deptId) const;
	int PermanentCount(int deptId) const;
	int FindFreeWorkPlace(int deptId, bool mustBeUnlocked) const;
	void Hire(Shared<EmployeeSavableData> data);
	Ref<SceneObject> Place(Shared<Departments> department, Shared<EmployeeSavableData> data);

	std::vector<Ref<Workplace>> places;
	std::set<int> promotedDepartments;
};
