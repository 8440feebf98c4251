/*
 * Holds a table of pens with their work places, and the worker who is present in each.
 */
#pragma once
#include "engine/core/Behaviour.h"

class PoultryWorker;

struct PoultryEmployeeSlot {
	// Compared with the workPointIndex in a worker's saved data, so it needn't match the position
	// in the vector.
	int FIELD(workPlaceId) = 0;
	Ref<SceneObject> currentEmployee;
};

struct PoultryEmployeeData {
	int FIELD(penId) = 0;
	std::vector<PoultryEmployeeSlot> FIELD(slots);
};

// Knows who works in which egg pen.
class PoultryWorkerManager : public Behaviour {
public:
	static inline Ref<PoultryWorkerManager> instance;

	std::vector<PoultryEmployeeData> FIELD(poultryWorkers);

	void OnCreated() override;

	// Returns nullptr for a pen without an entry.
	PoultryEmployeeData* GetData(int penId);
	void AddEmployee(Ref<PoultryWorker> worker, int penId);
	void RemoveEmployee(Ref<PoultryWorker> worker, int penId);

private:
	PoultryEmployeeSlot* Slot(int penId, int workPlaceIndex);
};
