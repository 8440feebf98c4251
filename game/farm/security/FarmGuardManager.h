#pragma once
#include "engine/core/Behaviour.h"

class FarmGuardEmployee;
class ThiefController;

// One workplace of a guard; its place in the list is the workplace's number.
struct GuardSlotData {
	Ref<SceneObject> FIELD(patrolPointsParent); // its children are his round
};

// The farm's guards: tells each one which thief to catch.
class FarmGuardManager : public Behaviour {
public:
	static inline Ref<FarmGuardManager> instance;

	std::vector<GuardSlotData> FIELD(guardSlots);
	int FIELD(securityGuardRequiredLevel) = 1; // from which one comes for an ad when there are thieves

	std::vector<Ref<FarmGuardEmployee>> hiredGuards; // as they came

	void OnCreated() override { BecomeInstance(instance); }

	void AddGuard(Ref<FarmGuardEmployee> guard);
	void RemoveGuard(Ref<FarmGuardEmployee> guard);
	std::vector<Ref<SceneObject>> GetPatrolPoints(int slot) const;
	std::vector<int> GetOccopiedSecurityGuardWorkPlaces(int departmentId) const;
	int GetAvailableSecurityGuardWorkplace() const; // -1: all are taken, or none is open
	bool CanShowThiefBusterBtn() const { return GetAvailableSecurityGuardWorkplace() >= 0; }
	void ThiefBusterRewardSuccess(); // an ad was watched for a guard: he comes at once

	void AssignNearestThiefToGuard(); // to each guard who has none, one whom nobody else is after
	void AssignNearestThiefWithDelay();
	void HandleThiefRemovedFromWorld(Ref<ThiefController> thief);
};
