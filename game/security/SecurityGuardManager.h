#pragma once
#include "engine/core/Behaviour.h"

class GuardController;
class ThiefController;

// One workplace of a guard; its place in the list is the workplace's number.
struct GuardSlotData {
	Ref<SceneObject> FIELD(patrolPointsParent); // its children are his round
};

// Tells each guard which thief to catch.
class SecurityGuardManager : public Behaviour {
public:
	static inline Ref<SecurityGuardManager> instance;

	std::vector<GuardSlotData> FIELD(guardSlots);
	int FIELD(departmentId) = 0;
	int FIELD(securityGuardRequiredLevel) = 1; // from which one comes for an ad when there are thieves

	std::vector<Ref<GuardController>> hiredGuards; // as they came

	void OnCreated() override { BecomeInstance(instance); }

	void AddGuard(Ref<GuardController> guard);
	void RemoveGuard(Ref<GuardController> guard);
	std::vector<Ref<SceneObject>> GetPatrolPoints(int slot) const;
	std::vector<int> GetOccopiedSecurityGuardWorkPlaces(int departmentId) const;
	int GetAvailableSecurityGuardWorkplace() const; // -1: all are taken, or none is open
	bool CanShowThiefBusterBtn() const { return GetAvailableSecurityGuardWorkplace() >= 0; }
	void ThiefBusterRewardSuccess(); // an ad was watched for a guard: he comes at once

	void AssignNearestThiefToGuard(); // to each guard who has none, one whom nobody else is after
	void AssignNearestThiefWithDelay();
	void HandleThiefRemovedFromWorld(Ref<ThiefController> thief);
};
