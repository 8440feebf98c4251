#pragma once
#include "engine/core/Behaviour.h"

// The hand that points at the button which a lesson asks for, or at the one that has to be pressed before it.
class LessonHand : public Behaviour {
public:
	void OnEveryFrame() override;
	void OnDisabled() override;

private:
	void Show(Ref<SceneObject> button); // none: hides the hand
	void PointAt(const SceneObject& button, float angle);

	Ref<SceneObject> target; // the button that the lesson named last
};
