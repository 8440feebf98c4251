/*
 * Drives an employee through one job: LookForWork picks and reserves a gun, Job walks to it,
 * repairs it if needed and carries it to a pick-up rack, and OnJobEnd gives back whatever is left.
 * While gun is set, that gun is closed to the player through isGunPickable.
 */
#include "game/gunshop/repair/Gunsmith.h"

#include "engine/core/Register.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/CustomerPickableGunRack.h"
#include "game/gunshop/repair/GunRepairFurniture.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/ui/Hud.h"

REGISTER(Gunsmith)

static constexpr float repairedByGunsmith = 100;
static constexpr float reach = 1.2f; // metres, across a table or a counter
static constexpr int carrying = 3;   // state in the gunsmith's animator

void Gunsmith::LookForWork() {
	const Ref<AssembleGun> next = GunsManager::instance->CanAssignTaskToEmployee(*this);
	missing = next ? "" : GunsManager::instance->WhatGunsmithsLack(*this);
	// The table has to be reserved before the gun is claimed; if that fails, nothing has changed
	// and no job begins.
	if (!next || (next->repairTableRef && !reserved.Take(next->repairTableRef)))
		return;
	gun = next;
	gun->isGunPickable = false;
	currentRepairTable = gun->repairTableRef;
	BeginJob();
}

Routine Gunsmith::Job() {
	SetWorkerToWalking();
	wanted = gun->Object();
	Await(Until([this] { return !gun || IsAtGun(); }));
	if (gun && !gun->isGunPrepared) {
		SetWorkerToWorking();
		for (float left = repairDelay; left > 0 && currentRepairTable; left -= FrameTime()) {
			TurnTowards(currentRepairTable->Object()->Position());
			Await(NextFrame());
		}
		RepairGun();
	}

	// The rack is chosen only now, as room may have changed during the repair. If the repair
	// wasn't paid for, the gun is still unprepared and stays where it is.
	const Ref<CustomerPickableGunRack> rack = GunsManager::instance->GetAvailableRepairedGunShelf(*this);
	if (!gun || !gun->isGunPrepared || !rack)
		co_return;
	gun->ResetGunPlaceArea();
	reserved.ReleaseAll();
	Hold(gun->Object());
	Animate(carrying);
	wanted = rack->Object();
	// Also stops waiting if the rack disappears or fills up on the way; the check below then ends
	// the job with the gun not delivered.
	Await(Until([this, rack] { return !rack || !rack->CanPlaceGun() || WalkAsNearAsPossible(rack->rackCustomerPoint->Position(), 0.2f); }));
	if (!gun || !rack || !rack->CanPlaceGun())
		co_return;
	carried = none;
	// gun is emptied before the rack receives it, so OnJobEnd won't make a delivered gun pickable.
	rack->PlaceGun(std::exchange(gun, none));
}

bool Gunsmith::IsAtGun() {
	const Ref<SceneObject> place = currentRepairTable ? currentRepairTable->employeeStandPoint : gun->Object();
	WalkTo(place);
	if (!IsAt(place) && !IsNear(gun->Object()->Position(), reach))
		return false;
	Stop();
	return true;
}

// Replaces all broken parts, for which the player pays.
void Gunsmith::RepairGun() {
	int cost = 0;
	// Money is checked again, since it may have been spent since the job was chosen.
	if (!gun || !GunsManager::instance->CanAffordRepairParts(*gun->orderSaveableData, cost))
		return;
	Pay(cost);
	for (const Shared<GunPartSaveableData>& part : gun->orderSaveableData->gunPartSaveableData)
		if (part->IsBroken())
			part->strength = repairedByGunsmith;
	gun->SpawnGunParts();
}

// Puts the gun down, so that the player can take it again.
void Gunsmith::OnJobEnd() {
	Carrier::OnJobEnd();
	if (const Ref<AssembleGun> left = std::exchange(gun, none))
		left->isGunPickable = true;
	currentRepairTable = none;
}
