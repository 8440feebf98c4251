#include "game/farm/eggs/PoultryWorkerManager.h"

#include "engine/core/Register.h"
#include "game/farm/eggs/PoultryWorker.h"
#include "game/farm/pens/PenZone.h"
#include "game/farm/pens/PensManager.h"
#include "game/staff/EmployeeManager.h"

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

void PoultryWorkerManager::UpdatePenEmployeeState(int penId) {
	PoultryEmployeeData* const data = GetData(penId);
	if (!data)
		return;
	const Ref<PenZone> pen = PensManager::instance->GetPen(penId);
	const bool isUnlocked = pen && pen->IsUnlocked();
	for (const PoultryEmployeeSlot& slot : data->slots) {
		EmployeeManager::Instance->SetDeptWorkPlaceLockState(data->employeeType, slot.workPlaceId, isUnlocked);
		IfThere(slot.rvPoultryEmployeeRef)->Activate(isUnlocked && !slot.currentEmployee);
	}
}

void PoultryWorkerManager::DisableRVEmp(int penId, int workPlaceIndex) {
	if (PoultryEmployeeSlot* const slot = Slot(penId, workPlaceIndex); slot && slot->rvPoultryEmployeeRef)
		slot->rvPoultryEmployeeRef->Deactivate();
}
