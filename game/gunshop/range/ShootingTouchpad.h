#pragma once
#include "engine/core/Behaviour.h"

// Aims: turns the shooting camera as a finger, a stick or the mouse moves.
class ShootingTouchpad : public Behaviour {
public:
	float FIELD(rotationSpeed) = 0.2f; // degrees for each unit of the screen
	float FIELD(minX) = -90; // degrees; negative is to the right
	float FIELD(maxX) = 90;
	float FIELD(minY) = -30; // degrees; negative is up
	float FIELD(maxY) = 60;

	void OnEnabled() override;
	void OnEveryFrame() override;

private:
	Ref<SceneObject> cameraTransform;
	float yaw = 0, pitch = 0;
};
