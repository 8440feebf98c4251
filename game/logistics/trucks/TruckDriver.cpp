#include "game/logistics/trucks/TruckDriver.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "game/logistics/trucks/DeliveryTruck.h"

#include <array>

REGISTER(TruckDriver)

enum DriverAnimation { Idle, Walk, Open, Close };
static constexpr double climbSeconds = 2, longestWalk = 8;

Ref<Animator> TruckDriver::Anim() const { return Find<Animator>(); }
void TruckDriver::OpenDoor() { assignedTruck->PlayDoorAnim(true); }
void TruckDriver::CloseDoor() { assignedTruck->PlayDoorAnim(false); }

Routine TruckDriver::OpenDoors() {
	Await(UseCab("climbOut"));
	Await(WalkTo(operatePos));
	Anim()->Set("AnimationState", Open);
	Await(Seconds(waitTime));
	Await(WalkTo(spawnPoint));
}

Routine TruckDriver::CloseDoors() {
	Await(WalkTo(operatePos));
	Anim()->Set("AnimationState", Close);
	Await(Seconds(waitTime));
	Await(WalkTo(spawnPoint));
	Await(UseCab("climbIn"));
	Object()->Deactivate();
}

// Plays the driver's climb: out with his back to the cab, in with his face to it.
Routine TruckDriver::UseCab(std::string climb) {
	Stand(spawnPoint);
	if (climb == "climbIn")
		Object()->SetRotation(spawnPoint->Rotation() * Quat::FromAngles({0, 180, 0}));
	Anim()->Trigger(climb);
	assignedTruck->Find<Animator>()->Trigger("cab");
	Await(Seconds(climbSeconds));
}

void TruckDriver::Stand(Ref<SceneObject> point) {
	Object()->SetPosition(point->Position());
	Object()->SetRotation(point->Rotation());
	Anim()->Set("AnimationState", Idle);
}

// Walks the driver around the truck's corner to a point. If his way is blocked for too long, he is put there.
Routine TruckDriver::WalkTo(Ref<SceneObject> point) {
	const Ref<NavAgent> agent = Find<NavAgent>();
	agent->Enable();
	Anim()->Set("AnimationState", Walk);
	const double end = GameTime() + longestWalk;
	for (const Ref<SceneObject>& next : std::array{corner, point}) {
		agent->GoTo(next->Position());
		Await(Until([agent, end] { return agent->HasArrived() || GameTime() > end; }));
	}
	agent->Disable();
	Stand(point);
}
