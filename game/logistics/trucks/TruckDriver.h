#pragma once
#include "engine/core/Behaviour.h"

class Animator;
class DeliveryTruck;
class NavAgent;

// A truck's driver: climbs out of the cab, opens the doors and waits beside the truck; later closes them and climbs in.
class TruckDriver : public Behaviour {
public:
	float FIELD(waitTime) = 2; // seconds that the driver needs to open or close the doors
	Ref<SceneObject> FIELD(spawnPoint); // beside the cab
	Ref<SceneObject> FIELD(corner);     // behind the truck, beside its open door; the driver walks around it
	Ref<SceneObject> FIELD(operatePos); // before the doors
	Ref<DeliveryTruck> FIELD(assignedTruck);

	Routine OpenDoors(); // activate the driver first
	Routine CloseDoors();
	void OPERATION(OpenDoor)(); // called by the driver's animation when his hands pull
	void OPERATION(CloseDoor)();

private:
	Routine WalkTo(Ref<SceneObject> point);
	Routine UseCab(std::string climb);
	void Stand(Ref<SceneObject> point);
	Ref<Animator> Anim() const;
};
