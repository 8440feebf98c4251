#pragma once
#include "engine/core/Pose.h"
#include "engine/core/Time.h"

#include <cmath>

// Returns the share of the remaining way that a motion goes in this frame, if it goes `share` of it in 1/30 s. So it is as fast at any
// frame rate.
inline float ShareInFrame(float share) {
	return 1 - std::pow(1 - Clamp01(share), FrameTime() * 30);
}
