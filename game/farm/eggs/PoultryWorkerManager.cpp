#include "game/farm/eggs/PoultryWorkerManager.h"

#include "engine/core/Register.h"
#include "game/farm/eggs/PoultryWorker.h"

REGISTER(PoultryWorkerManager)

void PoultryWorkerManager::OnCreated() { BecomeInstance(instance); }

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
	UpdatePenEmployeeState(penId);
}

void PoultryWorkerManager::RemoveEmployee(Ref<PoultryWorker> worker, int penId) {
	if (PoultryEmployeeSlot* const slot = Slot(penId, worker->savableData->workPointIndex))
		slot->currentEmployee = none;
	UpdatePenEmployeeState(penId);
}

void PoultryWorkerManager::UpdatePenEmployeeState(int) {}

void PoultryWorkerManager::DisableRVEmp(int penId, int workPlaceIndex) {
	if (PoultryEmployeeSlot* const slot = Slot(penId, workPlaceIndex); slot && slot->rvPoultryEmployeeRef)
		slot->rvPoultryEmployeeRef->Deactivate();
}
