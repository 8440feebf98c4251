#include "game/farm/scenery/RotateWindmill.h"

#include "engine/core/Register.h"

#include <cmath>

REGISTER(RotateWindmill)

// Returns how fast the wind grows or drops at this second, from -1 to 1.
static float Slope(unsigned second) {
	second = (second ^ (second >> 15)) * 0x2c1b3c6du;
	second = (second ^ (second >> 12)) * 0x297a2d39u;
	return float(second ^ (second >> 15)) / 2147483648.0f - 1;
}

// Returns the strength of the wind, from 0 to 1. It is one-dimensional Perlin noise.
static float Wind(double time) {
	const double second = std::floor(time);
	const float t = float(time - second), ease = t * t * t * (t * (t * 6 - 15) + 10);
	const float before = Slope(unsigned(second)) * t, after = Slope(unsigned(second) + 1) * (t - 1);
	return 0.5f + before + (after - before) * ease;
}

void RotateWindmill::OnEveryFrame() {
	const float angle = rotationSpeed * Wind(GameTime()) * FrameTime();
	Object()->SetLocalRotation(Object()->LocalRotation() * Quat::FromAngles({0, 0, angle}));
}
