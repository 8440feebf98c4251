#pragma once
#include <glm/glm.hpp>

// Returns the texture coordinates of a point on a model, since models have none of their own. The texture holds the six sides of a box
// around the model: x, y and z in its three columns, the negative sides in the first row, the positive ones in the second. `share` is the
// point's place within the bounds of the resting model, 0 to 1. The shaders and the C++ function below use the same formula.
inline constexpr char unwrapShader[] = R"(
vec2 Unwrap(vec3 share, vec3 normal)
{
	vec3 size = abs(normal);
	bool isX = size.x >= size.y && size.x >= size.z, isY = !isX && size.y >= size.z;
	float column = isX ? 0. : isY ? 1. : 2., row = (isX ? normal.x : isY ? normal.y : normal.z) > 0. ? 1. : 0.;
	vec2 place = isX ? share.zy : isY ? share.xz : share.xy;
	return (vec2(column, row) + .02 + .96 * clamp(place, 0., 1.)) / vec2(3., 2.);
}
)";

inline glm::vec2 Unwrap(glm::vec3 share, glm::vec3 normal) {
	const glm::vec3 size = abs(normal);
	const bool isX = size.x >= size.y && size.x >= size.z, isY = !isX && size.y >= size.z;
	const float column = isX ? 0 : isY ? 1 : 2, row = (isX ? normal.x : isY ? normal.y : normal.z) > 0 ? 1 : 0;
	const glm::vec2 place = isX ? glm::vec2(share.z, share.y) : isY ? glm::vec2(share.x, share.z) : glm::vec2(share);
	return (glm::vec2(column, row) + 0.02f + 0.96f * clamp(place, 0.f, 1.f)) / glm::vec2(3, 2);
}
