#pragma once
#include "game/staff/Employee.h"

class ThiefController;

enum class GuardState { Idle, Patrolling, Chasing, Attacking };

// Walks his round, and runs after the thief that he was told to catch until that one is down or away.
class GuardController : public Employee {
public:
	float FIELD(normalSpeed) = 3.5f;
	float FIELD(chaseSpeed) = 5;
	float FIELD(attackDistance) = 1.5f;
	float FIELD(attackDamage) = 3; // with all his strength; servingTime tells how many percent of it he has
	float FIELD(attackCooldown) = 1;
	float FIELD(patrolWaitTime) = 2;

	GuardState guardState = GuardState::Idle;
	std::vector<Ref<SceneObject>> patrolPoints;
	Ref<ThiefController> nearestThief; // whom he is after

	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;
	void OnDutyEnded() override;

	void SetTargetThief(Ref<ThiefController> thief);
	void ClearThiefFocus();
	void OPERATION(OnAttackAnimationHit)(); // his baton comes down

protected:
	void LookForWork() override;
	void Serve() override;
	void OnStuck() override;

private:
	void DoPatrol();
	void MoveToNextPatrolPoint();
	void ResetToPatrol();
	void ChaseThief();

	int currentPatrolIndex = 0;
	float waitTimer = 0;
	double lastAttackTime = 0;
};
