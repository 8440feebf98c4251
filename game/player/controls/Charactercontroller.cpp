#include "game/player/controls/Charactercontroller.h"

#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Collider.h"

#include <algorithm>

REGISTER(Charactercontroller)

void Charactercontroller::OnCreated() {
	motor = Find<CharacterMotor>();
	yaw = Object()->Rotation().ToAngles().y;
}

void Charactercontroller::OnEveryFrame() {
	motor->speed = MaxStableMoveSpeed;
	const Quat facing = Quat::FromAngles({0, yaw, 0});
	motor->Walk(facing * Vec3{-moveInput.x, 0, moveInput.y}); // x goes to the left of who looks along z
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
	pitch = std::clamp(angles.x > 180 ? angles.x - 360 : angles.x, -steepestLook, steepestLook);
	TurnView();
}

void Charactercontroller::TurnView() {
	Object()->SetRotation(Quat::FromAngles({0, yaw, 0}));
	CameraFollowPoint->SetLocalRotation(Quat::FromAngles({pitch, 0, 0}));
}

void Charactercontroller::SetFollwTargetPos(float pos) {
	const Vec3 place = CameraFollowPoint->LocalPosition();
	MoveLocal(CameraFollowPoint, {place.x, pos, place.z}, 0.25f).With(Ease::OutQuad);
}

// ---- what it walks through

void Charactercontroller::IgnoreCollider(Ref<Collider> collider) {
	IgnoredColliders.push_back(collider);
	motor->Ignore(collider);
}

void Charactercontroller::HeedLastIgnored() {
	if (IgnoredColliders.empty())
		return;
	motor->Ignore(IgnoredColliders.back(), false);
	IgnoredColliders.pop_back();
}
