#pragma once
#include "engine/render/model/ModelText.h"

// How far a joint is from where it rests.
struct JointChange {
	glm::vec3 turn{0}, move{0}, size{0};
};

// The joints of a model at a moment of a clip; no clip: at rest. A clip that plays once stands still before its
// first and after its last moment, the others go round.
std::vector<JointChange> ChangesAt(const ModelText& model, const ModelClip* clip, float seconds);
std::vector<JointChange> ChangesAtPhase(const ModelText& model, const ModelClip* clip, float phase); // 0 to 1

// Fades from one pose into another; share 0 to 1.
void Blend(std::vector<JointChange>& changes, const std::vector<JointChange>& into, float share);

// A matrix for each joint, which takes the vertices of the resting mesh to the posed model, in the space of the
// model's object. The model's size is in it. Model::Joints holds them while something moves the model.
std::vector<glm::mat4> PlaceJoints(const ModelText& model, const std::vector<JointChange>& changes);
glm::mat4 PlaceJoint(const ModelText& model, const std::vector<JointChange>& changes, std::size_t joint); // only this one
