/*
 * Turns an object towards the current camera in each frame, in the last animation order, so that
 * movers and followers have already run.
 */
#include "engine/core/Register.h"
#include "engine/render/AnimationStep.h"
#include "engine/render/Camera.h"
#include "engine/render/Effects.h"

REGISTER(Billboard)

void Billboard::OnEnabled() {
	AddAnimationStep(AnimationOrder::ToCamera, this, [](Behaviour& behaviour) {
		const Ref<Camera> camera = Camera::Current();
		if (!camera)
			return;
		const Ref<SceneObject> object = behaviour.Object();
		Vec3 way = camera->Object()->Position() - object->Position();
		// Without the height the object stays upright; directly above or below the camera it keeps
		// its rotation.
		way.y = 0;
		if (way.Length() > 1e-3f)
			object->SetRotation(Quat::Facing(way));
	});
}

void Billboard::OnDisabled() { RemoveAnimationStep(AnimationOrder::ToCamera, *this); }
