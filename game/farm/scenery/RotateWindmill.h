#pragma once
#include "engine/core/Behaviour.h"

// Turns the windmill's blades, at a speed that changes like the wind.
class RotateWindmill : public Behaviour {
public:
	float FIELD(rotationSpeed) = 100; // degrees a second in the strongest wind
	void OnEveryFrame() override;
};
