#pragma once
#include "engine/core/Behaviour.h"

class Animator;
class DeliveryTruck;
class NavAgent;

// Climbs out of the cab, opens the truck's doors and waits beside it; closes them again and climbs in.
class TruckDriver : public Behaviour {
public:
	float FIELD(waitTime) = 2; // at the doors
	Ref<SceneObject> FIELD(spawnPoint); // beside the cab
	Ref<SceneObject> FIELD(operatePos); // before the doors
	Ref<DeliveryTruck> FIELD(assignedTruck);

	Routine OpenDoors(); // wake him first
	Routine CloseDoors();
	void OPERATION(OpenDoor)(); // his hands pull
	void OPERATION(CloseDoor)();

private:
	Routine WalkTo(Ref<SceneObject> point);
	Routine UseCab(std::string climb);
	void Stand(Ref<SceneObject> point);
	Ref<Animator> Anim() const;
};
