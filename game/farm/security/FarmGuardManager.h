#pragma once
#include "engine/core/Behaviour.h"

class FarmGuardEmployee;
class ThiefController;

// One workplace of a guard; its place in the list is the workplace's number.
struct GuardSlotData {
	Ref<SceneObject> FIELD(patrolPointsParent); // its children are his round
	Ref<SceneObject> FIELD(rvGuardObject);      // somebody who would work here for an ad; shown while the place is free
};

// The farm's guards: opens their workplaces, and tells each one which thief to catch.
class FarmGuardManager : public Behaviour {
public:
	static inline Ref<FarmGuardManager> instance;

	std::vector<GuardSlotData> FIELD(guardSlots);
	int FIELD(securityGuardRequiredLevel) = 1;

	std::vector<Ref<FarmGuardEmployee>> hiredGuards; // as they came

	void OnCreated() override { BecomeInstance(instance); }

	void EnableAllSecurityUponLevelReached();

	void AddGuard(Ref<FarmGuardEmployee> guard);
	void RemoveGuard(Ref<FarmGuardEmployee> guard);
	std::vector<Ref<SceneObject>> GetPatrolPoints(int slot) const;
	void SetRVGuardActive(int slot, bool active);
	std::vector<int> GetOccopiedSecurityGuardWorkPlaces(int departmentId) const;
	int GetAvailableSecurityGuardWorkplace() const; // -1: all are taken, or none is open
	bool CanShowThiefBusterBtn() const { return GetAvailableSecurityGuardWorkplace() >= 0; }
	void ThiefBusterRewardSuccess(); // an ad was watched for a guard: he comes at once

	void AssignNearestThiefToGuard(); // to each guard who has none, one whom nobody else is after
	void AssignNearestThiefWithDelay();
	void HandleThiefRemovedFromWorld(Ref<ThiefController> thief);
};
