#include "game/security/GuardController.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "game/security/SecurityGuardManager.h"
#include "game/security/ThiefController.h"
#include "game/security/ThiefManager.h"

#include <cmath>

REGISTER(GuardController)

enum { standing, walking, running, striking }; // animation states

static constexpr float strikeSeconds = 0.8f;
static constexpr float patrolReach = 0.2f;

// Stops the guard and his duty time while the player reads about thieves, who stand still then, too.
void GuardController::OnEveryFrame() {
	const bool isPaused = ThiefManager::instance->IsPaused();
	agent->isStopped = isPaused;
	anim->speed = isPaused ? 0 : 1;
	if (!isPaused)
		Employee::OnEveryFrame();
}

void GuardController::RegisterWithWorkManager() {
	patrolPoints = SecurityGuardManager::instance->GetPatrolPoints(savableData->workPointIndex);
	SecurityGuardManager::instance->AddGuard(this);
	agent->speed = normalSpeed;
}

void GuardController::UnRegisterWithWorkManager() { SecurityGuardManager::instance->RemoveGuard(this); }

void GuardController::OnDutyEnded() {
	guardState = GuardState::Idle;
	agent->speed = normalSpeed;
	ClearThiefFocus();
	SecurityGuardManager::instance->AssignNearestThiefWithDelay(); // a free guard takes over the thief
}

// ---- patrolling

void GuardController::LookForWork() {
	ChangeEmployeeState(Employeestate::Serving);
	ResetToPatrol();
	SecurityGuardManager::instance->AssignNearestThiefToGuard();
}

void GuardController::Serve() {
	if (nearestThief && nearestThief->IsDead())
		ClearThiefFocus();
	if (nearestThief || guardState == GuardState::Attacking)
		ChaseThief();
	else if (guardState == GuardState::Chasing)
		ResetToPatrol();
	else
		DoPatrol();
}

void GuardController::DoPatrol() {
	if (guardState == GuardState::Idle) {
		waitTimer -= FrameTime();
		if (waitTimer <= 0)
			MoveToNextPatrolPoint();
		return;
	}
	const Ref<SceneObject> point = patrolPoints.empty() ? workPoint : patrolPoints[std::size_t(currentPatrolIndex)];
	if (!WalkAsNearAsPossible(point->Position(), patrolReach))
		return;
	guardState = GuardState::Idle;
	waitTimer = patrolWaitTime;
	Animate(standing);
}

void GuardController::MoveToNextPatrolPoint() {
	if (patrolPoints.empty())
		return;
	currentPatrolIndex = (currentPatrolIndex + 1) % int(patrolPoints.size());
	ResetToPatrol();
}

void GuardController::ResetToPatrol() {
	guardState = GuardState::Patrolling;
	agent->speed = normalSpeed;
	Animate(walking);
}

// Skips a point of the round or a thief that the guard can't reach. Another guard may catch that thief.
void GuardController::OnStuck() {
	if (nearestThief) {
		ClearThiefFocus();
		SecurityGuardManager::instance->AssignNearestThiefWithDelay();
	} else {
		MoveToNextPatrolPoint();
	}
}

// ---- chasing a thief

// Sends the guard after a thief, also while he is still on the way to his workplace.
void GuardController::SetTargetThief(Ref<ThiefController> thief) {
	nearestThief = thief;
	thief->isInFocus = true;
	ChangeEmployeeState(Employeestate::Serving);
}

void GuardController::ClearThiefFocus() {
	if (nearestThief)
		nearestThief->isInFocus = false;
	nearestThief = none;
}

// Runs after the thief and strikes him. The guard waits while the thief is dazed, since a strike then has no effect.
void GuardController::ChaseThief() {
	const double now = GameTime();
	if (guardState == GuardState::Attacking) {
		if (now < lastAttackTime + strikeSeconds)
			return;
		guardState = GuardState::Chasing;
	}
	if (!nearestThief)
		return;
	const Vec3 place = nearestThief->Object()->Position();
	if (!IsNear(place, attackDistance)) {
		guardState = GuardState::Chasing;
		agent->speed = chaseSpeed;
		Animate(running);
		WalkTo(place);
		return;
	}
	guardState = GuardState::Chasing;
	Stop();
	Object()->SetRotation(Quat::Facing(place - Object()->Position()));
	if (nearestThief->state == ThiefState::Hit || now < lastAttackTime + attackCooldown) {
		Animate(standing);
		return;
	}
	guardState = GuardState::Attacking;
	lastAttackTime = now;
	Animate(striking);
}

void GuardController::OnAttackAnimationHit() {
	if (nearestThief)
		nearestThief->ApplyDamage(std::ceil(attackDamage * servingTime / 100), true);
}
