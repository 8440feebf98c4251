/*
 * Walks a guard round his patrol points and sends him after the thief he is given. Serve() chooses
 * on each call between patrol and chase from nearestThief and guardState. isInFocus marks a thief
 * as taken, so it is set and cleared together with nearestThief. On patrol, Idle means waiting at
 * a point.
 */
#include "game/farm/security/FarmGuardEmployee.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "game/farm/security/FarmGuardManager.h"
#include "game/farm/security/ThiefController.h"
#include "game/farm/security/ThiefManager.h"

REGISTER(FarmGuardEmployee)

enum { standing, walking, running, striking }; // in his animator

static constexpr float strikeSeconds = 0.8f;

void FarmGuardEmployee::RegisterWithWorkManager() {
	patrolPoints = FarmGuardManager::instance->GetPatrolPoints(savableData->workPointIndex);
	FarmGuardManager::instance->AddGuard(this);
	agent->speed = normalSpeed;
}

void FarmGuardEmployee::UnRegisterWithWorkManager() { FarmGuardManager::instance->RemoveGuard(this); }

void FarmGuardEmployee::OnDutyEnded() {
	guardState = FarmGuardState::Idle;
	agent->speed = normalSpeed;
	ClearThiefFocus();
}

// ---- his round

void FarmGuardEmployee::LookForWork() {
	ChangeEmployeeState(Employeestate::Serving);
	ResetToPatrol();
	FarmGuardManager::instance->AssignNearestThiefToGuard();
}

void FarmGuardEmployee::Serve() {
	if (nearestThief && nearestThief->IsDead())
		ClearThiefFocus();
	// A strike under way is finished even when its thief is gone; ChaseThief() then changes to
	// Chasing, and the next call goes back to patrol.
	if (nearestThief || guardState == FarmGuardState::Attacking)
		ChaseThief();
	else if (guardState == FarmGuardState::Chasing)
		ResetToPatrol();
	else
		DoPatrol();
}

void FarmGuardEmployee::DoPatrol() {
	if (guardState == FarmGuardState::Idle) {
		waitTimer -= FrameTime();
		if (waitTimer <= 0)
			MoveToNextPatrolPoint();
		return;
	}
	// Without a round he walks to workPoint and stays there, as MoveToNextPatrolPoint() has
	// nowhere to send him.
	const Ref<SceneObject> point = patrolPoints.empty() ? workPoint : patrolPoints[std::size_t(currentPatrolIndex)];
	WalkTo(point);
	if (!IsAt(point))
		return;
	Stop();
	guardState = FarmGuardState::Idle;
	waitTimer = patrolWaitTime;
	Animate(standing);
}

void FarmGuardEmployee::MoveToNextPatrolPoint() {
	if (patrolPoints.empty())
		return;
	// Wraps around: with 3 points, 0, 1, 2 and then 0.
	currentPatrolIndex = (currentPatrolIndex + 1) % int(patrolPoints.size());
	ResetToPatrol();
}

void FarmGuardEmployee::ResetToPatrol() {
	guardState = FarmGuardState::Patrolling;
	agent->speed = normalSpeed;
	Animate(walking);
}

// A point that he can't reach is left out, a thief whom he can't reach is left to others.
void FarmGuardEmployee::OnStuck() {
	if (employeestate != Employeestate::Serving) {
		Employee::OnStuck();
	} else if (nearestThief) {
		// Lets go first, so that he has no thief when thieves are assigned again.
		ClearThiefFocus();
		FarmGuardManager::instance->AssignNearestThiefWithDelay();
	} else {
		MoveToNextPatrolPoint();
	}
}

// ---- after a thief

// He doesn't go to his workplace first.
void FarmGuardEmployee::SetTargetThief(Ref<ThiefController> thief) {
	nearestThief = thief;
	thief->isInFocus = true;
	ChangeEmployeeState(Employeestate::Serving);
}

void FarmGuardEmployee::ClearThiefFocus() {
	if (nearestThief)
		nearestThief->isInFocus = false;
	nearestThief = none;
}

// He never strikes one who is still dazed: that would be in vain.
void FarmGuardEmployee::ChaseThief() {
	const double now = GameTime();
	// ChaseThief() leaves him alone while he strikes: a strike begun at 10.0 seconds lasts until
	// 10.8.
	if (guardState == FarmGuardState::Attacking) {
		if (now < lastAttackTime + strikeSeconds)
			return;
		guardState = FarmGuardState::Chasing;
	}
	if (!nearestThief)
		return;
	const Vec3 place = nearestThief->Object()->Position();
	if (!IsNear(place, attackDistance)) {
		guardState = FarmGuardState::Chasing;
		agent->speed = chaseSpeed;
		Animate(running);
		WalkTo(place);
		return;
	}
	guardState = FarmGuardState::Chasing;
	Stop();
	Object()->SetRotation(Quat::Facing(place - Object()->Position()));
	// The cooldown runs from the start of the last strike: with 2 seconds, one at 10.0 allows the
	// next at 12.0. Until then he stands facing the thief.
	if (nearestThief->state == ThiefState::Hit || now < lastAttackTime + attackCooldown) {
		Animate(standing);
		return;
	}
	guardState = FarmGuardState::Attacking;
	lastAttackTime = now;
	Animate(striking);
}

// ChaseThief() only starts the strike; the damage falls here, by when the thief may have been let
// go.
void FarmGuardEmployee::OnAttackAnimationHit() {
	if (nearestThief)
		nearestThief->ApplyDamage(attackDamage, true);
}

// ---- looked at

void FarmGuardEmployee::OnHoverItems() {
	ShowName(employeeName, Format("The {0} starts patrolling after the tutorial is complete.", employeeName));
}
