/*
 * Records which worker fills which work place of a pen. Adding and removing both search by pen and
 * then by work place through Slot, and change nothing if there is no such place.
 */
#include "game/farm/eggs/PoultryWorkerManager.h"

#include "engine/core/Register.h"
#include "game/farm/eggs/PoultryWorker.h"

REGISTER(PoultryWorkerManager)

void PoultryWorkerManager::OnCreated() { BecomeInstance(instance); }

// The pointer leads into the vector, so don't keep it across a change to poultryWorkers.
PoultryEmployeeData* PoultryWorkerManager::GetData(int penId) {
	for (PoultryEmployeeData& data : poultryWorkers)
		if (data.penId == penId)
			return &data;
	return nullptr;
}

PoultryEmployeeSlot* PoultryWorkerManager::Slot(int penId, int workPlaceIndex) {
	if (PoultryEmployeeData* const data = GetData(penId))
		for (PoultryEmployeeSlot& slot : data->slots)
			if (slot.workPlaceId == workPlaceIndex)
				return &slot;
	return nullptr;
}

void PoultryWorkerManager::AddEmployee(Ref<PoultryWorker> worker, int penId) {
	if (PoultryEmployeeSlot* const slot = Slot(penId, worker->savableData->workPointIndex))
		slot->currentEmployee = worker->Object();
}

void PoultryWorkerManager::RemoveEmployee(Ref<PoultryWorker> worker, int penId) {
	if (PoultryEmployeeSlot* const slot = Slot(penId, worker->savableData->workPointIndex))
		slot->currentEmployee = none;
}
