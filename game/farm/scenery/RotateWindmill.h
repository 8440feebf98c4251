#pragma once
#include "engine/core/Behaviour.h"

// Turns the windmill's blades, now faster, now slower, as the wind blows.
class RotateWindmill : public Behaviour {
public:
	float FIELD(rotationSpeed) = 100; // degrees a second in the strongest wind
	void OnEveryFrame() override;
};
