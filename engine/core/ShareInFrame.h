#pragma once
#include "engine/core/Pose.h"
#include "engine/core/Time.h"

#include <cmath>

// Returns which share of the remaining way a motion covers in this frame, if it covers `share` in 1/30 s. So it takes the same time at any
// frame rate.
inline float ShareInFrame(float share) {
	return 1 - std::pow(1 - Clamp01(share), FrameTime() * 30);
}
