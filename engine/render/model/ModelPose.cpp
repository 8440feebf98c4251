/*
 * Turns clip tracks into joint matrices. ChangesAt() makes a phase of the seconds,
 * ChangesAtPhase() sums the tracks into one change per joint, Blend() can mix two such poses, and
 * PlaceJoints() or PlaceJoint() puts the result on the resting joints.
 */
#include "engine/render/model/ModelPose.h"

#include <glm/gtc/matrix_transform.hpp>

using namespace glm;

// Eases between the keys around the phase: keys 0,0 and 0.5,30 give 15 at 0.25. Outside the keys,
// even before the first, the last key's value holds. Needs at least one key.
static float ValueAt(const ModelTrack& track, float phase) {
	const std::vector<vec2>& keys = track.keys;
	for (size_t i = 0; i + 1 < keys.size(); i++)
		if (phase >= keys[i].x && phase <= keys[i + 1].x && keys[i + 1].x > keys[i].x)
			return mix(keys[i].y, keys[i + 1].y, smoothstep(keys[i].x, keys[i + 1].x, phase));
	return keys.back().y;
}

std::vector<JointChange> ChangesAt(const ModelText& model, const ModelClip* clip, float seconds) {
	const float phase = clip ? seconds / clip->seconds : 0;
	return ChangesAtPhase(model, clip, clip && clip->once ? clamp(phase, 0.f, 1.f) : fract(phase));
}

std::vector<JointChange> ChangesAtPhase(const ModelText& model, const ModelClip* clip, float phase) {
	std::vector<JointChange> changes(model.joints.size());
	if (!clip)
		return changes;
	for (const ModelTrack& track : clip->tracks) {
		JointChange& change = changes[size_t(track.joint)];
		vec3& values = track.kind == ModelTrack::Kind::Turn ? change.turn : track.kind == ModelTrack::Kind::Move ? change.move : change.size;
		// Two tracks for the same joint, kind and axis add up.
		values[track.axis] += ValueAt(track, phase);
	}
	return changes;
}

void Blend(std::vector<JointChange>& changes, const std::vector<JointChange>& into, float share) {
	for (size_t i = 0; i < changes.size() && i < into.size(); i++) {
		changes[i].turn = mix(changes[i].turn, into[i].turn, share);
		changes[i].move = mix(changes[i].move, into[i].move, share);
		changes[i].size = mix(changes[i].size, into[i].size, share);
	}
}

static mat4 PlaceOnParent(const ModelJoint& joint, const JointChange& change) {
	return scale(Placed(joint.at + change.move, joint.turn + change.turn), 1.f + change.size);
}

std::vector<mat4> PlaceJoints(const ModelText& model, const std::vector<JointChange>& changes) {
	const size_t count = model.joints.size();
	std::vector<mat4> places(count), joints(count);
	const mat4 sized = scale(mat4(1), model.size);
	// Needs each parent to stand before its children, as ReadJoint() adds them; otherwise
	// places[parent] would not be ready.
	for (size_t i = 0; i < count; i++) {
		const ModelJoint& joint = model.joints[i];
		places[i] = (i ? places[size_t(joint.parent)] : sized) * PlaceOnParent(joint, changes[i]);
		joints[i] = places[i] * joint.fromRest;
	}
	return joints;
}

mat4 PlaceJoint(const ModelText& model, const std::vector<JointChange>& changes, size_t joint) {
	mat4 place = model.joints[joint].fromRest;
	// Climbs from the joint to the root, multiplying from the left, which gives the same matrix as
	// PlaceJoints().
	for (size_t i = joint;; i = size_t(model.joints[i].parent)) {
		place = PlaceOnParent(model.joints[i], changes[i]) * place;
		if (i == 0)
			return scale(mat4(1), model.size) * place;
	}
}
