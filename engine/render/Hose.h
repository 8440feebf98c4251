#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

// A hose between a machine and the thing at its other end. It lies on the floor, at the height of its object, and goes around one
// thing, such as the car that is being washed. Nothing collides with it.
class Hose : public Behaviour {
public:
	ModelName FIELD(piece);      // a model of 0.2 m along its z
	float FIELD(length) = 9;     // metres
	bool FIELD(reelsIn) = false; // the machine keeps the part that isn't needed
	Ref<SceneObject> FIELD(from);
	Ref<SceneObject> to;         // none: no hose is shown
	Ref<SceneObject> around;     // the thing to go around, by the bounds of its Model; or none

	void OnEnabled() override;
	void OnDisabled() override;
	const std::vector<Vec3>& Points() const { return points; }

private:
	void Follow();
	void Lay();
	void Move(float seconds);
	float LengthOut() const;
	bool IsTight() const;
	bool IsWound() const;
	void KeepLengths();
	void KeepOutside();

	std::vector<Vec3> points, speeds;
};
