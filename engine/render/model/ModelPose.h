#pragma once
#include "engine/render/model/ModelText.h"

// The difference between a joint's pose and its resting pose.
struct JointChange {
	glm::vec3 turn{0}, move{0}, size{0};
};

// Returns the pose of all joints at a moment of a clip. nullptr: the resting pose. Clips loop, unless they play only once.
std::vector<JointChange> ChangesAt(const ModelText& model, const ModelClip* clip, float seconds);
std::vector<JointChange> ChangesAtPhase(const ModelText& model, const ModelClip* clip, float phase); // 0 to 1

// Blends `changes` towards the pose `into`; a share of 1 replaces it.
void Blend(std::vector<JointChange>& changes, const std::vector<JointChange>& into, float share);

// Returns a matrix for each joint. It moves the vertices of the resting mesh to the posed model, in the space of the model's object and
// with the model's size.
std::vector<glm::mat4> PlaceJoints(const ModelText& model, const std::vector<JointChange>& changes);
glm::mat4 PlaceJoint(const ModelText& model, const std::vector<JointChange>& changes, std::size_t joint); // only for one joint
