#pragma once
#include "engine/core/Behaviour.h"

// Shows beside the crosshair in which direction the nearest thief is, while the player can't see him.
class ThiefPointer : public Behaviour {
public:
	float FIELD(fromMiddle) = 166;
	Ref<SceneObject> FIELD(sign);
	Ref<SceneObject> FIELD(arrow); // its picture points left
	Ref<SceneObject> FIELD(face);

	void OnEveryFrame() override;
};
