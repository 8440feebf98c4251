#include "game/gunshop/repair/Gunsmith.h"

#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/CustomerPickableGunRack.h"
#include "game/gunshop/repair/GunRepairFurniture.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/ui/UIController.h"

REGISTER(Gunsmith)

static constexpr float repairedByGunsmith = 100;
static constexpr float reach = 1.2f; // of what lies on a table or a counter

// ---- a job

void Gunsmith::LookForWork() {
	const GunsmithJob job = GunsManager::instance->CanAssignTaskToEmployee();
	if (!job.gun || IsOutOfReach(job.gun->Object()) || (job.table && !reserved.Take(job.table)))
		return;
	gun = job.gun;
	currentRepairTable = job.table;
	gun->isGunPickable = false;
	flowState = RepairFlowState::MovingToGun;
	ChangeEmployeeState(Employeestate::Serving);
}

void Gunsmith::Serve() {
	if (!gun) {
		FinishEmployeeTask();
		return;
	}
	switch (flowState) {
	case RepairFlowState::MovingToGun: {
		const Ref<SceneObject> place = currentRepairTable ? currentRepairTable->employeeStandPoint : gun->repairTableRef ? gun->repairTableRef->employeeStandPoint : gun->Object();
		WalkTo(place);
		if (!IsAt(place) && !IsNear(gun->Object()->Position(), reach))
			return;
		Stop();
		repairTimer = repairDelay;
		currentRepairTable ? SetWorkerToWorking() : CarryToShelf();
		if (currentRepairTable)
			flowState = RepairFlowState::Repairing;
		return;
	}
	case RepairFlowState::Repairing:
		TurnTowards(currentRepairTable->Object()->Position());
		repairTimer -= FrameTime();
		if (repairTimer <= 0)
			RepairGun();
		return;
	case RepairFlowState::MovingToShelf:
		if (!rack || !rack->CanPlaceGun()) {
			FinishEmployeeTask();
			return;
		}
		WalkTo(rack->rackCustomerPoint);
		if (IsAt(rack->rackCustomerPoint)) {
			rack->PlaceGun(std::exchange(gun, none));
			FinishEmployeeTask();
		}
		return;
	case RepairFlowState::None: FinishEmployeeTask();
	}
}

// The player pays for the parts, and their owner pays him.
void Gunsmith::RepairGun() {
	int cost = 0;
	if (GunsManager::instance->CanAffordRepairParts(*gun->orderSaveableData, cost)) {
		UIController::instance->Pay(cost);
		for (const Shared<GunPartSaveableData>& part : gun->orderSaveableData->gunPartSaveableData)
			if (part->IsBroken())
				part->strength = repairedByGunsmith;
		gun->SpawnGunParts();
	}
	reserved.ReleaseAll();
	if (gun->isGunPrepared && GunsManager::instance->GetAvailableRepairedGunShelf())
		CarryToShelf();
	else
		FinishEmployeeTask();
}

void Gunsmith::CarryToShelf() {
	rack = GunsManager::instance->GetAvailableRepairedGunShelf();
	gun->ResetGunPlaceArea();
	gun->LieAt(gunCarryPoint, gunCarryPoint);
	for (const Ref<Collider>& collider : gun->Object()->FindAllBelow<Collider>())
		collider->Disable();
	flowState = RepairFlowState::MovingToShelf;
}

void Gunsmith::FinishEmployeeTask() {
	if (const Ref<AssembleGun> left = std::exchange(gun, none)) {
		left->isGunPickable = true;
		if (flowState == RepairFlowState::MovingToShelf) { // it was in his hands
			left->Object()->PutUnder(none);
			for (const Ref<Collider>& collider : left->Object()->FindAllBelow<Collider>())
				collider->Enable();
			if (const Ref<RigidBody> body = left->Find<RigidBody>()) {
				body->isKinematic = false;
				body->hasGravity = true;
			}
		}
	}
	reserved.ReleaseAll();
	currentRepairTable = none;
	rack = none;
	flowState = RepairFlowState::None;
	if (employeestate == Employeestate::Serving)
		GoToWork();
}

void Gunsmith::OnStuck() {
	if (gun)
		GiveUpOn(gun->Object());
	FinishEmployeeTask();
}

// ---- looked at

void Gunsmith::OnHoverItems() { ShowName(employeeName, "The Gunsmith starts working after repair Damage Gun"); }
