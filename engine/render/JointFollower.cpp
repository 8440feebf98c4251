#include "engine/core/Register.h"
#include "engine/render/AnimationStep.h"
#include "engine/render/Model.h"

REGISTER(JointFollower)

void JointFollower::OnEnabled() {
	AddAnimationStep(AnimationOrder::OnJoints, this, [](Behaviour& behaviour) {
		const Ref<SceneObject> object = behaviour.Object(), parent = object->Parent();
		const Ref<Model> model = parent ? parent->FindAbove<Model>() : none;
		Pose place;
		if (!model || !model->FindJoint(static_cast<JointFollower&>(behaviour).joint, place))
			return;
		object->SetPosition(place.position);
		object->SetRotation(place.rotation);
	});
}

void JointFollower::OnDisabled() { RemoveAnimationStep(AnimationOrder::OnJoints, *this); }
