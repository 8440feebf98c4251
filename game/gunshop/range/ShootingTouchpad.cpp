/*
 * Turns swipes into camera angles within fixed limits. The stand must be set in ShootingAreaUI
 * before this is enabled.
 */
#include "game/gunshop/range/ShootingTouchpad.h"

#include "engine/core/Register.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "game/gunshop/range/CompetitionObj.h"
#include "game/gunshop/range/ShootingAreaUI.h"

#include <algorithm>

REGISTER(ShootingTouchpad)

void ShootingTouchpad::OnEnabled() {
	cameraTransform = ShootingAreaUI::instance->competitionObj->shootingCamera->Object();
	const Vec3 angles = cameraTransform->LocalRotation().ToAngles();
	// Brings angles into the signed range of the limits: 350 becomes -10, which would otherwise be
	// clamped to maxX.
	const auto signedAngle = [](float angle) { return angle > 180 ? angle - 360 : angle; };
	yaw = signedAngle(angles.y);
	pitch = signedAngle(angles.x);
}

void ShootingTouchpad::OnEveryFrame() {
	const Vec2 swipe = Find<Touchpad>()->Movement();
	// At a speed of 0.2, a swipe of 50 turns 10 degrees.
	yaw = std::clamp(yaw - swipe.x * rotationSpeed, minX, maxX);
	pitch = std::clamp(pitch - swipe.y * rotationSpeed, minY, maxY);
	cameraTransform->SetLocalRotation(Quat::FromAngles({pitch, yaw, 0}));
}
