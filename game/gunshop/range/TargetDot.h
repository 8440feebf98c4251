#pragma once
#include "engine/core/Behaviour.h"

class Label;
class Particles;

// A target that runs back and forth along its rail, with its face to the shooter.
class TargetDot : public Behaviour {
public:
	float FIELD(moveSpeed) = 2;
	float FIELD(radius) = 3.5f; // metres; a hit farther from the middle is a miss, since the collider has corners
	Ref<Particles> FIELD(destrubPrefabRef); // the splinters after a hit
	Ref<Label> FIELD(pointTxtRef);          // shows the points of a hit, such as "+10", above the target

	int currentPathIndex = 0;

	void OnEveryFrame() override;

	void Init(std::vector<Ref<SceneObject>> points, int track);
	void OnFireHit(int points); // shows the points and removes the target

private:
	std::vector<Ref<SceneObject>> waypoints;
	int currentIndex = 0;
	bool movingForward = true, canMove = false;
};
