/*
 * In each OnJoints step, copies the position and rotation of a joint to the object.
 */
#include "engine/core/Register.h"
#include "engine/render/AnimationStep.h"
#include "engine/render/Model.h"

REGISTER(JointFollower)

void JointFollower::OnEnabled() {
	AddAnimationStep(AnimationOrder::OnJoints, this, [](Behaviour& behaviour) {
		const JointFollower& follower = static_cast<JointFollower&>(behaviour);
		const Ref<SceneObject> object = behaviour.Object(), parent = object->Parent();
		const Ref<Model> model = parent ? parent->FindAbove<Model>() : none;
		Pose place;
		// Without a parent, a model or the joint, the object stays where it was.
		if (!model || !model->FindJoint(follower.joint, place))
			return;
		object->SetPosition(place.position);
		// A hanging object turns with the model's object, not with the joint.
		object->SetRotation(follower.hangs ? model->Object()->Rotation() : place.rotation);
	});
}

void JointFollower::OnDisabled() { RemoveAnimationStep(AnimationOrder::OnJoints, *this); }
