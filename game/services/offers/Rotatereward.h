#pragma once
#include "engine/core/Behaviour.h"

// Turns a reward, so that it catches the eye.
class Rotatereward : public Behaviour {
public:
	float FIELD(rotationSpeed) = 50; // degrees a second
	void OnEveryFrame() override;
};
