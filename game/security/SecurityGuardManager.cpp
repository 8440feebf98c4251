/*
 * Keeps the list of hired guards and decides which thief each one chases. A guard joins and leaves
 * through AddGuard and RemoveGuard, and asks for work here when he starts to patrol or loses his
 * thief. ThiefManager asks too, after a wave has spawned and when a thief leaves its list. The
 * thief's isInFocus flag is the shared mark that he is taken.
 */
#include "game/security/SecurityGuardManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/security/GuardController.h"
#include "game/security/ThiefController.h"
#include "game/security/ThiefManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"

REGISTER(SecurityGuardManager)

static constexpr int thiefBuster = 1; // the kind of guard that comes for an ad
static constexpr float busterDays = 1;
static constexpr float assignmentDelay = 0.5f;

// ---- the guards' workplaces

std::vector<Ref<SceneObject>> SecurityGuardManager::GetPatrolPoints(int slot) const {
	const Ref<SceneObject> round = At(guardSlots, slot).patrolPointsParent;
	// A guard without points keeps to his workPoint instead of walking a round.
	return round ? round->Children() : std::vector<Ref<SceneObject>>();
}

// The parameter picks the department here, not the manager's own departmentId.
std::vector<int> SecurityGuardManager::GetOccopiedSecurityGuardWorkPlaces(int departmentId) const {
	std::vector<int> taken;
	if (const Ref<EmployeeManager> staff = EmployeeManager::instance)
		for (const Ref<Employee>& worker : staff->Workers(departmentId))
			taken.push_back(worker->savableData->workPointIndex);
	return taken;
}

int SecurityGuardManager::GetAvailableSecurityGuardWorkplace() const {
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	const bool isLevelReached = PlayerDataManager::instance->playerData->playerLevel >= securityGuardRequiredLevel;
	return staff && isLevelReached ? staff->GetWorkplaceIndex(departmentId) : -1;
}

void SecurityGuardManager::AddGuard(Ref<GuardController> guard) {
	if (Contains(hiredGuards, guard))
		return;
	hiredGuards.push_back(guard);
	// The guard who fills the last free workplace also takes the button away.
	if (!CanShowThiefBusterBtn())
		UIController::instance->thiefBusterBtn->Deactivate();
}

void SecurityGuardManager::RemoveGuard(Ref<GuardController> guard) { std::erase(hiredGuards, guard); }

void SecurityGuardManager::ThiefBusterRewardSuccess() {
	const int workPlace = GetAvailableSecurityGuardWorkplace();
	if (workPlace < 0) {
		Say("All security guards already hired");
		return;
	}
	EmployeeManager::instance->SpawnNewEmployee(departmentId, thiefBuster, workPlace, busterDays);
	// A guard counts only once he has called AddGuard, so the choice is made half a second later
	// and not at once.
	AssignNearestThiefWithDelay();
	Say("Security Guard hired");
}

// ---- choosing a thief for each guard

// Sends each free guard after the nearest thief whom no other guard is chasing. Guards who were hired earlier choose first.
void SecurityGuardManager::AssignNearestThiefToGuard() {
	const Ref<ThiefManager> thieves = ThiefManager::instance;
	if (!thieves)
		return;
	// SetTargetThief marks the thief as taken right away, so the next guard in this same loop gets
	// a different one.
	for (const Ref<GuardController>& guard : hiredGuards)
		if (guard && guard->IsOnDuty() && !guard->nearestThief)
			if (const Ref<ThiefController> thief = thieves->FindNearestThief(guard->Object()->Position(), true))
				guard->SetTargetThief(thief);
}

void SecurityGuardManager::AssignNearestThiefWithDelay() {
	CallAfter(assignmentDelay, &SecurityGuardManager::AssignNearestThiefToGuard);
}

void SecurityGuardManager::HandleThiefRemovedFromWorld(Ref<ThiefController> thief) {
	for (const Ref<GuardController>& guard : hiredGuards)
		if (guard && guard->nearestThief == thief)
			guard->ClearThiefFocus();
	// The focus must be cleared first, or these guards would still count as busy when the choice
	// is made.
	AssignNearestThiefWithDelay();
}
