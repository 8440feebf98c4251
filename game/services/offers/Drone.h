#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class SoundSource;

// Flies along its points, drops its box at the last one and flies back.
class Drone : public Behaviour {
public:
	float FIELD(speed) = 5; // metres a second
	float FIELD(waitTimeAtEnd) = 5;
	ModelName FIELD(briefcase){"briefcase"}; // the drone carries either this or the safe
	ModelName FIELD(Safe){"safe"};

	std::vector<Ref<SceneObject>> waypoints;
	bool isMoving = true, isReversing = false;
	int currentPointIndex = 0;

	void OnEveryFrame() override;
	void SetWaypoints(std::vector<Ref<SceneObject>> points);
	void SetMovement(bool moving);
	void Carry(const std::string& model); // "": nothing
	void MoveToNextPoint();

private:
	void DropBox();
	void EndFlight();
};
