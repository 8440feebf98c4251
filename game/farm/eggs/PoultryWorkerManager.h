#pragma once
#include "engine/core/Behaviour.h"
#include "game/staff/EmployeeType.h"

class PoultryWorker;

struct PoultryEmployeeSlot {
	int FIELD(workPlaceId) = 0;
	Ref<SceneObject> FIELD(rvPoultryEmployeeRef); // offers himself for an ad; optional
	Ref<SceneObject> currentEmployee;
};

struct PoultryEmployeeData {
	int FIELD(penId) = 0;
	EmployeeType FIELD(employeeType) = EmployeeType::ChickenWorker;
	std::vector<PoultryEmployeeSlot> FIELD(slots);
};

// Who works in which egg pen. A pen's workplaces open with the pen, and somebody offers himself where one is free.
class PoultryWorkerManager : public Behaviour {
public:
	static inline Ref<PoultryWorkerManager> instance;

	std::vector<PoultryEmployeeData> FIELD(poultryWorkers);

	void OnCreated() override;

	PoultryEmployeeData* GetData(int penId);
	void AddEmployee(Ref<PoultryWorker> worker, int penId);
	void RemoveEmployee(Ref<PoultryWorker> worker, int penId);
	void UpdatePenEmployeeState(int penId); // when a pen has been unlocked or found again
	void OnUnlockPenEmployeeState(int penId) { UpdatePenEmployeeState(penId); }
	void DisableRVEmp(int penId, int workPlaceIndex);

private:
	PoultryEmployeeSlot* Slot(int penId, int workPlaceIndex);
};
