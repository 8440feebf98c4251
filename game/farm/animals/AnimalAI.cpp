/*
 * Runs the state machine that makes an animal stand, wander, move away from a spot or run from the
 * player. UpdateAI() advances the timers and CustomBehaviorTick() picks the update for the current
 * state, which changes state when its goal or time limit is reached. The pen's walk points are
 * shared between animals, so currentWalkPoint holds the reserved one until it is given back, on
 * leaving the wander state, pick-up, death or destruction.
 */
#include "game/farm/animals/AnimalAI.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "engine/render/Animator.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/player/controls/PlayerController.h"

#include <algorithm>

REGISTER(AnimalAI)

void AnimalAI::UpdateAI() {
	// Pick-up and death clear isInitialized, which stops both the states and their timers until
	// the animal is placed or initialized again.
	if (!isInitialized || !isAIActive || !animalBase->canMove)
		return;
	stateTimer += FrameTime();
	CustomBehaviorTick();
}

void AnimalAI::CustomBehaviorTick() {
	if (GiveWayToPlayer())
		return;
	if (currentState == AnimalState::Idle)
		UpdateIdle();
	else if (currentState == AnimalState::Wander)
		UpdateWander();
	else if (currentState == AnimalState::MoveAway)
		UpdateMoveAway();
}

void AnimalAI::ChangeState(AnimalState state) {
	// The old state must be left before EnterDirectly() overwrites it. Only wandering, eating and
	// drinking have something to release here.
	if (IsWandering() || IsEating() || IsDrinking())
		OnStateExit(currentState);
	EnterDirectly(state);
	ResetOtherAnimations();

	if (state == AnimalState::Idle)
		idleAnimationTimer = RandomFloat(minIdleTime, maxIdleTime);
	// Other states return without being stopped, so whoever enters them has to start the movement.
	if (state != AnimalState::Idle && state != AnimalState::Pick && state != AnimalState::LayEgg)
		return;
	StandStill();
	if (state == AnimalState::LayEgg)
		IfThere(animator)->Trigger("LayEgg");
	else
		PlayRandomIdleAnimation();
}

void AnimalAI::EnterDirectly(AnimalState state) {
	currentState = state;
	stateTimer = activityTimer = 0;
}

// ---- standing and wandering

// Returns whether the animal stands in another large one, through which it has pushed its way.
bool AnimalAI::IsInOther() const {
	return agent && agent->girth > 0 && std::ranges::any_of(FindAgents(Object()->Position(), agent->girth), [this](const Ref<NavAgent>& other) {
		return other != agent && other->girth > 0 && other->Find<AnimalAI>();
	});
}

void AnimalAI::UpdateIdle() {
	constexpr float shortestIdleTime = 0.5f;
	// An animal that overlaps another need not wait out its idle time. With 6 seconds drawn, it
	// leaves after 6 when alone, but after 0.5 when it stands in another.
	if (stateTimer < idleAnimationTimer && (stateTimer < shortestIdleTime || !IsInOther()))
		return;
	stateTimer = 0;
	StartWandering();
}

void AnimalAI::StartWandering() {
	if (!assignedPen)
		return;
	CleanupAllActivities();
	if (const Shared<WalkPoint> point = assignedPen->RequestWalkPoint(this, Object()->Position())) {
		SetOutFor(point);
		WalkTo(targetPoint->Position());
	} else {
		ChangeState(AnimalState::Idle);
	}
}

void AnimalAI::SetOutFor(Shared<WalkPoint> point) {
	// This must come before the new point is stored: when the animal already wanders,
	// ChangeState() releases whatever currentWalkPoint holds, which would give up the new
	// reservation at once.
	ChangeState(AnimalState::Wander);
	currentWalkPoint = point;
	targetPoint = point->pos;
}

void AnimalAI::UpdateWander() {
	// The time limit frees an animal that can't reach its point, and with it the point for others.
	if (targetPoint && !HasArrived() && stateTimer < maxWanderTime)
		return;
	targetPoint = none;
	ChangeState(AnimalState::Idle); // this also releases the walk point
}

// Makes the animal run away from a player who comes close, to the nearest free walk point behind it.
bool AnimalAI::GiveWayToPlayer() {
	constexpr float timeToGo = 0.7f;
	const Ref<PlayerController> player = PlayerController::instance;
	// Setting out resets stateTimer, so an animal that has just started to run keeps its goal for
	// at least 0.7 seconds instead of choosing anew in each frame.
	if (!player || !assignedPen || stateTimer < timeToGo || (currentState != AnimalState::Idle && currentState != AnimalState::Wander))
		return false;
	const Vec3 place = Object()->Position(), away = place - player->Object()->Position();
	if (away.Length() > shyDistance)
		return false;
	Shared<WalkPoint> best;
	for (const Shared<WalkPoint>& point : assignedPen->walkPoints) {
		const Vec3 way = point->pos->Position() - place;
		// A positive dot product means less than 90 degrees off the line away from the player. If
		// that line is (0.5, 0), a point at (2, 1) gives 1 and counts, while one at (-2, 1) gives
		// -1 and is refused.
		const bool leadsAway = way.x * away.x + way.z * away.z > 0 && way.Length() > shyDistance;
		if (leadsAway && (!best || way.Length() < Distance(best->pos->Position(), place)) && assignedPen->IsFree(point))
			best = point;
	}
	if (!best)
		return false;
	CleanupAllActivities();
	best->Reserve(this);
	SetOutFor(best);
	HurryTo(targetPoint->Position());
	return true;
}

// ---- moving away

void AnimalAI::MoveAwayFromPoint() {
	const Vec3 position = Object()->Position();
	// The field has two uses: on entry it is the point to leave, later the goal to reach. Leaving
	// x = 1 from x = 3 with a distance of 2.5 aims at x = 5.5. An animal standing on the point
	// itself has no direction, so it gets a random one.
	Vec3 way = (position - std::exchange(moveAwayTargetPosition, {})).Normalized();
	if (way.Length() < 0.1f)
		way = Quat::FromAngles({0, RandomFloat(0, 360), 0}) * Object()->Rotation().Forward();
	const float distance = RandomFloat(2, 3);
	Vec3 onGround;
	if (!agent || !FindNavPoint(position + Vec3{way.x, 0, way.z} * distance, 5, onGround, agent->kind)) {
		ChangeState(AnimalState::Idle);
		return;
	}
	EnterDirectly(AnimalState::MoveAway);
	moveAwayTargetPosition = onGround;
	WalkTo(onGround);
}

void AnimalAI::UpdateMoveAway() {
	if (agent && agent->IsEnabled())
		agent->GoTo(moveAwayTargetPosition);
	// Gives up after 5 seconds, in case the goal can't be reached exactly.
	if (Distance(Object()->Position(), moveAwayTargetPosition) < 0.1f || stateTimer >= 5)
		ChangeState(AnimalState::Idle);
}

// ---- walking, turning and animation

void AnimalAI::StandStill() {
	IfThere(agent)->isStopped = true;
	SetAnimatorSpeed(0);
}

void AnimalAI::WalkTo(Vec3 point) {
	SendAgentTo(point, walkSpeed);
	SetAnimatorSpeed(1);
}

void AnimalAI::HurryTo(Vec3 point) {
	if (hurrySpeed <= 0)
		return WalkTo(point);
	SendAgentTo(point, hurrySpeed);
	SetAnimatorSpeed(2);
}

void AnimalAI::SendAgentTo(Vec3 point, float speed) {
	if (!agent)
		return;
	agent->speed = speed;
	agent->isStopped = false;
	agent->Enable();
	agent->GoTo(point);
}

bool AnimalAI::HasArrived() const {
	return agent && agent->HasArrived();
}

void AnimalAI::SetAnimatorSpeed(int speed) {
	IfThere(animator)->Set("Speed", float(speed));
}

void AnimalAI::Animate(const char* flag, bool on) {
	IfThere(animator)->SetFlag(flag, on);
}

void AnimalAI::PlayRandomIdleAnimation() {
	// Only the number of entries matters: the animator gets an index, not a name.
	if (!idleAnimations.empty())
		IfThere(animator)->Set("IdleIndex", float(RandomInt(0, int(idleAnimations.size()))));
}

// Turns the animal to look in the same direction as the source.
Routine AnimalAI::SmoothFaceDirection(Ref<SceneObject> source, float duration) {
	const Vec3 forward = source->Rotation().Forward();
	// Dropping the height keeps the animal upright on a sloping source. The target is fixed here,
	// so later turns of the source aren't followed.
	const Quat start = Object()->Rotation(), target = Quat::Facing({forward.x, 0, forward.z});
	for (float t = 0; t < 1;) {
		t += FrameTime() / duration;
		// With a duration of 0.5 seconds and frames of 0.02, t grows by 0.04, which takes about 25
		// frames. The clamp keeps the last step from turning too far.
		Object()->SetRotation(Slerp(start, target, Clamp01(t)));
		Await(NextFrame());
	}
}

// ---- releasing what is reserved

void AnimalAI::OnStateExit(AnimalState state) {
	if (state == AnimalState::Wander)
		ReleaseWalkPoint();
}

void AnimalAI::CleanupAllActivities() {
	ReleaseWalkPoint();
	targetPoint = none;
}

void AnimalAI::ReleaseWalkPoint() {
	if (currentWalkPoint)
		IfThere(assignedPen)->ReleaseWalkPoint(currentWalkPoint);
	// Clearing the point makes a second release harmless, which the overlapping clean-up calls
	// rely on.
	currentWalkPoint = none;
}

void AnimalAI::ReleaseAllPoints() {
	ReleaseWalkPoint();
	ReleaseOtherPoint();
}

void AnimalAI::OnAIDeath() {
	StopRoutines();
	ReleaseAllPoints();
	isInitialized = false;
	IfThere(agent)->Disable();
}

// ---- carrying and putting down

void AnimalAI::OnAnimalPickedUp() {
	IfThere(agent)->Disable();
	ReleaseAllPoints();
	CleanupAllActivities();
	EnterDirectly(AnimalState::Pick); // ChangeState() would clean up after the old state once more
	ChangeState(AnimalState::Pick);
	isInitialized = false;
}

void AnimalAI::OnAnimalPlaced(Ref<AnimalPen> pen) {
	assignedPen = pen;
	isInitialized = true;
	IfThere(agent)->Enable();
	animalBase->canMove = true;
	ChangeState(AnimalState::Idle);
}

Vec3 AnimalAI::GetCurrentTargetPosition() const {
	return targetPoint ? targetPoint->Position() : Object()->Position();
}

// Switches the animal's brain, legs and animation off while the player is far away.
void AnimalAI::CheckPlayerDistance() {
	constexpr float farthest = 50;
	const Ref<PlayerController> player = PlayerController::instance;
	if (!player)
		return;
	const bool isNear = Distance(Object()->Position(), player->Object()->Position()) < farthest;
	// Acts only when the player crosses the limit, so the agent and animator aren't switched in
	// each frame. While the brain is off, stateTimer stands still too.
	if (isNear == isAIActive)
		return;
	isAIActive = isNear;
	IfThere(agent)->Enable(isNear);
	IfThere(animator)->Enable(isNear);
}
