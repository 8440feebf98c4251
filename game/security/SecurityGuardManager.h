#pragma once
#include "engine/core/Behaviour.h"

class GuardController;
class ThiefController;

// One workplace of a guard; its place in the list is the workplace's number.
struct GuardSlotData {
	Ref<SceneObject> FIELD(patrolPointsParent); // its children are the points of the guard's round
};

// Knows the guards who were hired, and sends each of them after another thief.
class SecurityGuardManager : public Behaviour {
public:
	static inline Ref<SecurityGuardManager> instance;

	std::vector<GuardSlotData> FIELD(guardSlots);
	int FIELD(departmentId) = 0;
	int FIELD(securityGuardRequiredLevel) = 1; // the player's level from which a guard can be called for an ad during a robbery

	std::vector<Ref<GuardController>> hiredGuards; // in the order in which they were hired

	void OnCreated() override { BecomeInstance(instance); }

	void AddGuard(Ref<GuardController> guard);
	void RemoveGuard(Ref<GuardController> guard);
	std::vector<Ref<SceneObject>> GetPatrolPoints(int slot) const;
	std::vector<int> GetOccopiedSecurityGuardWorkPlaces(int departmentId) const;
	int GetAvailableSecurityGuardWorkplace() const; // returns the number of a free workplace; -1: there is none, or the player's level is too low
	bool CanShowThiefBusterBtn() const { return GetAvailableSecurityGuardWorkplace() >= 0; }
	void ThiefBusterRewardSuccess(); // call it when the player has watched the ad for a guard; the guard comes at once

	void AssignNearestThiefToGuard(); // each free guard gets a thief whom no other guard is chasing
	void AssignNearestThiefWithDelay();
	void HandleThiefRemovedFromWorld(Ref<ThiefController> thief);
};
