#pragma once
#include "engine/core/Behaviour.h"

// Turns a reward, so that the player notices it.
class Rotatereward : public Behaviour {
public:
	float FIELD(rotationSpeed) = 50; // degrees a second
	void OnEveryFrame() override;
};
