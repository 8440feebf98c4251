#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

// A hose from a machine to whatever hangs at its other end. It lies on the floor, on which its object stands,
// and goes around one thing, such as the car that is being washed. Nothing collides with it.
class Hose : public Behaviour {
public:
	ModelName FIELD(piece);      // 0.2 m along its z
	float FIELD(length) = 9;
	bool FIELD(reelsIn) = false; // only as much of it is out as is needed
	Ref<SceneObject> FIELD(from);
	Ref<SceneObject> to;         // none: it isn't seen
	Ref<SceneObject> around;     // has a BoxCollider

	void OnEnabled() override;
	void OnDisabled() override;
	const std::vector<Vec3>& Points() const { return points; }

private:
	void Follow();
	void Lay();
	void Move(float seconds);
	float LengthOut() const;
	void KeepLengths();
	void KeepOutside();

	std::vector<Vec3> points, speeds;
};
