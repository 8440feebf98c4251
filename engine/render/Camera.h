#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

// A camera. It looks along its object's z, with -x to the right. The enabled camera with the highest priority fills the screen.
class Camera : public Behaviour {
public:
	int FIELD(priority) = 0;
	float FIELD(fieldOfView) = 56; // vertical, degrees
	float FIELD(farDistance) = 300;
	float FIELD(nearDistance) = 0.05f;
	bool FIELD(showsHands) = true;

	// Points on the screen are in pixels from the upper left corner.
	void ScreenRay(Vec2 point, Vec3& from, Vec3& direction) const;
	bool ToScreen(Vec3 inWorld, Vec2& point) const; // returns false for a place behind the camera

	static Ref<Camera> Current();
	void OnEnabled() override;
	void OnDisabled() override;
};
