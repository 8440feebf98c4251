/*
 * Keeps the latest input and applies it to the motor in each frame, while looking around turns the
 * view at once. The angles yaw and pitch are the source of the view: TurnView() gives yaw to the
 * body and pitch to the camera point, so the body stays upright.
 */
#include "game/player/controls/Charactercontroller.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/shell/SceneMarks.h"

#include <algorithm>

REGISTER(Charactercontroller)

static constexpr float bowSeconds = 0.25f;

void Charactercontroller::OnCreated() {
	motor = Find<CharacterMotor>();
	yaw = Object()->Rotation().ToAngles().y;
}

// Returns the player's movement, slowed down towards a low fence so that he stops 0.95 m before it. Any closer, he would look over the fence and
// think he is past it.
static Vec3 StayBeforeRails(Vec3 feet, Vec3 way) {
	constexpr float ahead = 3, room = 0.95f, braking = 0.15f, thin = 0.3f, knees = 0.7f, eyes = 1.4f;
	// Standing still gives no direction to normalize, so no ray is cast then.
	const RayHit rails = way == Vec3{} ? RayHit{} : CastRay(feet + Vec3{0, knees, 0}, way.Normalized(), ahead, LayerBit(stillLayer), Triggers::Ignore);
	const Collider::Bounds bounds = rails ? rails.collider->WorldBounds() : Collider::Bounds{};
	// Only low, thin things count as fences; others leave the way unchanged.
	if (!rails || bounds.high.y > feet.y + eyes || std::min(bounds.Size().x, bounds.Size().z) > thin)
		return way;
	const Vec3 towards = rails.normal * -1;
	// Full speed from 1.1 m on, none at 0.95 m: at 1.025 m, 0.075 / 0.15 gives half speed.
	const float speed = std::clamp((Dot(rails.point - feet, towards) - room) / braking, 0.f, 1.f);
	// Slows only the part that leads towards the fence, so that he can still walk along it.
	return way - towards * (Dot(way, towards) * (1 - speed));
}

void Charactercontroller::OnEveryFrame() {
	motor->speed = MaxStableMoveSpeed;
	const Quat facing = Quat::FromAngles({0, yaw, 0});
	const Vec3 way = facing * Vec3{-moveInput.x, 0, moveInput.y}; // seen along z, x points left
	motor->Walk(StayBeforeRails(Object()->Position(), way), way);
	if (isJumpRequested)
		motor->Jump();
}

// ---- looking around

void Charactercontroller::Look(Vec2 swipe, float sensitivity) {
	yaw -= swipe.x * turnOfSwipe * sensitivity;
	pitch = std::clamp(pitch - swipe.y * turnOfSwipe * sensitivity, -steepestLook, steepestLook);
	TurnView();
}

void Charactercontroller::LookAlong(Quat rotation) {
	const Vec3 angles = rotation.ToAngles();
	yaw = angles.y;
	// Angles may come as 0 to 360, so 350 becomes -10 before the limit applies; otherwise a slight
	// tilt would end at the steepest look.
	pitch = std::clamp(angles.x > 180 ? angles.x - 360 : angles.x, -steepestLook, steepestLook);
	TurnView();
}

void Charactercontroller::TurnView() {
	Object()->SetRotation(Quat::FromAngles({0, yaw, 0}));
	CameraFollowPoint->SetLocalRotation(Quat::FromAngles({pitch, 0, 0}));
}

void Charactercontroller::SetFollwTargetPos(float pos) {
	const Vec3 place = CameraFollowPoint->LocalPosition();
	MoveLocal(CameraFollowPoint, {place.x, pos, place.z}, bowSeconds).With(Ease::OutQuad);
}

// ---- colliders through which the player walks

void Charactercontroller::IgnoreCollider(Ref<Collider> collider) {
	IgnoredColliders.push_back(collider);
	motor->Ignore(collider);
}

// Undoes the ignoring in reverse order, so the collider added last becomes solid first.
void Charactercontroller::StopIgnoringLast() {
	if (IgnoredColliders.empty())
		return;
	motor->Ignore(IgnoredColliders.back(), false);
	IgnoredColliders.pop_back();
}
