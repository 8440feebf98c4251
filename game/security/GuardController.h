#pragma once
#include "game/staff/Employee.h"

class ThiefController;

enum class GuardState { Idle, Patrolling, Chasing, Attacking };

// A guard who walks a round of points, and runs after the thief that he was sent to catch until the thief is down or has escaped.
class GuardController : public Employee {
public:
	float FIELD(normalSpeed) = 3.5f;
	float FIELD(chaseSpeed) = 5;
	float FIELD(attackDistance) = 1.5f;
	float FIELD(attackDamage) = 3; // health that a strike of the best guard takes; this guard deals servingTime percent of it
	float FIELD(attackCooldown) = 1;
	float FIELD(patrolWaitTime) = 2;

	GuardState guardState = GuardState::Idle;
	std::vector<Ref<SceneObject>> patrolPoints;
	Ref<ThiefController> nearestThief; // the thief that the guard is chasing; none: there is no such thief

	void OnEveryFrame() override;
	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;
	void OnDutyEnded() override;

	void SetTargetThief(Ref<ThiefController> thief);
	void ClearThiefFocus();
	void OPERATION(OnAttackAnimationHit)(); // called by the animation when the baton hits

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
