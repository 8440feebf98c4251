/*
 * Moves the player in a straight line towards CameraLockAtCounter, a step in each frame, once
 * LockAtCounter() has set shouldMove.
 */
#include "game/player/controls/PlayerController.h"

#include "engine/core/Register.h"
#include "engine/physics/CharacterMotor.h"

#include <algorithm>

REGISTER(PlayerController)

static constexpr float thereWithin = 0.1f; // metres; the player has arrived at a place when he is so near to it

void PlayerController::OnFirstFrame() {
	instance = this;
}

void PlayerController::LockAtCounter() {
	startPosition = Object()->Position();
	shouldMove = true;
}

void PlayerController::OnEveryFrame() {
	if (!shouldMove)
		return;
	const Vec3 way = CameraLockAtCounter->Position() - Object()->Position();
	// The step is at most the distance left, so he can't overshoot.
	const float left = way.Length(), step = std::min(left, moveSpeed * FrameTime());
	const Vec3 next = Object()->Position() + way.Normalized() * step;
	if (const Ref<CharacterMotor> motor = Find<CharacterMotor>())
		motor->Teleport(next);
	else
		Object()->SetPosition(next);
	// At 5 m/s and 0.02 s a frame, 0.19 m left becomes 0.09 m, which ends the move.
	shouldMove = left - step >= thereWithin;
}
