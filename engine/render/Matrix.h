/*
 * Poses become matrices and matrices become poses here, along with vectors and colours. A pose
 * scales first, then turns, then moves.
 */
#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Pose.h"

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

// Converts between the engine's own types and those of the library glm.

inline glm::vec3 ToGlm(Vec3 v) { return {v.x, v.y, v.z}; }
inline glm::vec3 ToGlm(Colour c) { return {c.r, c.g, c.b}; }
inline glm::vec4 ToGlmWithAlpha(Colour c) { return {c.r, c.g, c.b, c.a}; }
inline Vec3 FromGlm(glm::vec3 v) { return {v.x, v.y, v.z}; }

inline glm::mat4 ToMatrix(const Pose& pose) {
	// glm's constructor takes w first, while the engine's Quat lists it last.
	const glm::mat3 turn = glm::mat3_cast(glm::quat(pose.rotation.w, pose.rotation.x, pose.rotation.y, pose.rotation.z));
	return {glm::vec4(turn[0] * pose.scale.x, 0), glm::vec4(turn[1] * pose.scale.y, 0), glm::vec4(turn[2] * pose.scale.z, 0),
		glm::vec4(ToGlm(pose.position), 1)};
}

inline Pose ToPose(const glm::mat4& matrix) { // ignores shear, which a pose can't hold
	// The length of each column is the scale along that axis: a first column of (0, 2, 0) gives 2
	// for x.
	const glm::vec3 scale(length(glm::vec3(matrix[0])), length(glm::vec3(matrix[1])), length(glm::vec3(matrix[2])));
	// Avoids a division by zero for an axis of scale 0; the pose still gets the true scale.
	const glm::vec3 some = max(scale, glm::vec3(1e-6f));
	const glm::quat turn = glm::quat_cast(glm::mat3(glm::vec3(matrix[0]) / some.x, glm::vec3(matrix[1]) / some.y, glm::vec3(matrix[2]) / some.z));
	return {FromGlm(glm::vec3(matrix[3])), {turn.x, turn.y, turn.z, turn.w}, FromGlm(scale)};
}
