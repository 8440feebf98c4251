#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

class CharacterMotor;
class Collider;

// Moves the player's body as Move() tells it, and carries the camera that looks around.
class Charactercontroller : public Behaviour {
public:
	float FIELD(MaxStableMoveSpeed) = 4.5f; // metres a second, on the ground
	Ref<SceneObject> FIELD(CameraFollowPoint); // the camera sits on it
	float FIELD(steepestLook) = 80;     // degrees, up and down
	float FIELD(turnOfSwipe) = 0.02f;   // degrees for each unit of a swipe, at sensitivity 1

	std::vector<Ref<Collider>> IgnoredColliders; // the player walks through these

	void OnCreated() override;
	void OnEveryFrame() override;

	void Move(Vec2 input) { moveInput = input; } // x sideways, y forward, length up to 1
	void Look(Vec2 swipe, float sensitivity);
	void LookAlong(Quat rotation);
	void RequestJump(bool jump) { isJumpRequested = jump; }
	void SetFollwTargetPos(float pos);
	void IgnoreCollider(Ref<Collider> collider);
	void StopIgnoringLast();

private:
	void TurnView();

	Ref<CharacterMotor> motor;
	Vec2 moveInput;
	float yaw = 0, pitch = 0;
	bool isJumpRequested = false;
};
