#pragma once
#include "engine/core/Behaviour.h"

// During a robbery: shows beside the crosshair which way to turn for the nearest thief, while he can't be seen.
class ThiefPointer : public Behaviour {
public:
	float FIELD(fromMiddle) = 166;
	Ref<SceneObject> FIELD(sign);
	Ref<SceneObject> FIELD(arrow); // its picture points left
	Ref<SceneObject> FIELD(face);

	void OnEveryFrame() override;
};
