#pragma once
#include "engine/core/Behaviour.h"

class Rect;

// Rays that turn behind a reward.
class Rotaterays : public Behaviour {
public:
	float FIELD(rotationSpeed) = 50; // degrees a second

	Ref<Rect> rectTransform;

	void OnFirstFrame() override;
	void OnEveryFrame() override;
};
