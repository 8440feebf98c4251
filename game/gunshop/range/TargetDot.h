#pragma once
#include "engine/core/Behaviour.h"

class Label;
class Particles;

// A target that runs back and forth along its rail, with its face to the shooter.
class TargetDot : public Behaviour {
public:
	float FIELD(moveSpeed) = 2;
	float FIELD(radius) = 3.5f; // its collider has corners
	Ref<Particles> FIELD(destrubPrefabRef); // splinters where it was
	Ref<Label> FIELD(pointTxtRef);          // "+10", rises from it

	int currentPathIndex = 0;

	void OnEveryFrame() override;

	void Init(std::vector<Ref<SceneObject>> points, int track);
	void OnFireHit(int points); // it takes no further part

private:
	std::vector<Ref<SceneObject>> waypoints;
	int currentIndex = 0;
	bool movingForward = true, canMove = false;
};
