#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Pose.h"

#include <cmath>

// Where a point of a model lies in a texture that covers it. The texture has a field for each side the
// surface may face, in two rows: right, up, front, then left, down, back. Shaders.h does the same for
// every pixel. All values are in the model's own space; low and high are its bounds.
inline Vec2 SurfaceCoordinate(Vec3 low, Vec3 high, Vec3 point, Vec3 normal) {
	const Vec3 size = high - low, at = point - low, part{at.x / size.x, at.y / size.y, at.z / size.z};
	const Vec3 side{std::abs(normal.x), std::abs(normal.y), std::abs(normal.z)};
	const int axis = side.x >= side.y && side.x >= side.z ? 0 : side.y >= side.z ? 1 : 2;
	const Vec2 inside = axis == 0 ? Vec2{part.z, part.y} : axis == 1 ? Vec2{part.x, part.z} : Vec2{part.x, part.y};
	const bool isBack = (axis == 0 ? normal.x : axis == 1 ? normal.y : normal.z) < 0;
	return {(inside.x + float(axis)) / 3, (inside.y + (isBack ? 1.f : 0.f)) / 2};
}
