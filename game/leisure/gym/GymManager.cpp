/*
 * Runs the gym as a business: it restores the saved record, finds places at machines and counts
 * guests. InitializeGymData has to load the record before guests are admitted, because
 * OnAcceptCustomer writes to it. The reception panel and the receptionist both ask for the guest
 * at the counter and a free machine. The guest then reports back through OnAcceptCustomer or
 * OnDeclineCustomer.
 */
#include "game/leisure/gym/GymManager.h"

#include "engine/core/Register.h"
#include "game/business/customers/CounterQueue.h"
#include "game/business/grounds/PaintedSurface.h"
#include "game/leisure/gym/GymCustomer.h"
#include "game/leisure/gym/GymMachine.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/Saved.h"

#include <algorithm>

REGISTER(GymSavableData)
REGISTER(GymManager)

void GymManager::OnCreated() {
	Business::OnCreated();
	instance = this;
}

Routine GymManager::InitializeGymData() {
	gymSaveableData = Saved<GymSavableData>("_GymData", this, {this, &GymManager::GatherPaints});
	Await(NextFrame());
	floorTiles->Restore(gymSaveableData->floorTilesTextureIds);
	Restore(gymSaveableData->StateOrOlder(gymSaveableData->gymStatus >= BusinessSave::olderNotReady, gymSaveableData->totalAdsWatchedForUnlockGym));
}

// Copies the floor's present paints into the record; the record doesn't follow repainting by
// itself.
void GymManager::GatherPaints() { gymSaveableData->floorTilesTextureIds = floorTiles->paints; }

void GymManager::OnOpen(bool open, bool byPlayer) {
	// Only an opening by the player himself counts towards the goal.
	if (open && byPlayer)
		IfThere(GameObjectiveManager::instance)->OnPerformTask("OpenGym");
}

// Gives 1 or 0 for the opening, the saved number of guests for serving, and -1 for a task that
// isn't the gym's.
int GymManager::CountDone(const std::string& task) const {
	if (task == "OpenGym")
		return record->openStatus;
	return task == "SrvGymCustmr" ? gymSaveableData->customerServedCount : -1;
}

// ---- guests

Ref<GymCustomer> GymManager::GetCustomerAtCounter() const {
	return CustomerAtCounter<GymCustomer>(*counterQueue);
}

// Returns a place to train if there is one, else a place to wait.
GymPlace GymManager::GetFreeMachine(Ref<GymCustomer> guest) const {
	// The kind of place is the outer loop, so a free point to train at the last machine wins over
	// a waiting point at the first. Machines that the guest has used, or that don't match his
	// membership, are passed over in both rounds.
	for (const bool isWaiting : {false, true})
		for (const Ref<GymMachine>& machine : Furniture<GymMachine>())
			if (machine->IsFor(*guest))
				if (const int point = machine->FreePoint(isWaiting); point >= 0)
					return {machine, point, isWaiting};
	return {};
}

void GymManager::OnAcceptCustomer() {
	ReportEveryTenth("GymCusServe_{0}", totalAllotedCustomers);
	gymSaveableData->customerServedCount++;
	IfThere(GameObjectiveManager::instance)->OnPerformTask("SrvGymCustmr");
}

void GymManager::OnDeclineCustomer() { ReportEveryTenth("GymCusDcline_{0}", totalDeclinedCustomers); }
