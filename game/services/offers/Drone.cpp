/*
 * Moves a drone along a list of points and back, one step each frame. DropBox turns it around at
 * the last point and has MonetizationManager place the box; EndFlight, back at the first point,
 * starts that manager's timer and hides the drone.
 */
#include "game/services/offers/Drone.h"

#include "engine/audio/Sound.h"
#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "game/services/offers/MonetizationManager.h"

REGISTER(Drone)

static constexpr float pointReached = 0.1f;

void Drone::SetWaypoints(std::vector<Ref<SceneObject>> points) {
	waypoints = std::move(points);
	isReversing = false;
	currentPointIndex = 0;
}

void Drone::SetMovement(bool moving) {
	isMoving = moving;
	if (const Ref<SoundSource> sound = Find<SoundSource>())
		moving ? sound->Play() : sound->Stop();
}

void Drone::Carry(const std::string& model) {
	Find<Model>()->HoldOnJoint("case", model);
}

void Drone::OnEveryFrame() {
	if (isMoving && !waypoints.empty())
		MoveToNextPoint();
}

void Drone::MoveToNextPoint() {
	const Vec3 way = waypoints.at(std::size_t(currentPointIndex))->Position() - Object()->Position();
	const float distance = way.Length(), step = speed * FrameTime();
	// At speed 5, a frame of 0.02 seconds gives a step of 0.1. A point within one step is reached
	// exactly, which also avoids a division by zero.
	Object()->SetPosition(Object()->Position() + (distance > step ? way * (step / distance) : way));
	if (distance - step > pointReached)
		return;
	currentPointIndex += isReversing ? -1 : 1;
	// With three points the index runs 0, 1, 2; at 3 the box drops and the index returns to 2,
	// then at -1 the flight ends.
	if (currentPointIndex == int(waypoints.size()))
		DropBox();
	else if (currentPointIndex < 0)
		EndFlight();
}

void Drone::DropBox() {
	isReversing = true;
	currentPointIndex = int(waypoints.size()) - 1;
	MonetizationManager::instance->totalDroneArrived++;
	MonetizationManager::instance->SpawnMoneyBox(waypoints.back());
	Carry("");
}

void Drone::EndFlight() {
	isReversing = false;
	currentPointIndex = 0;
	SetMovement(false);
	MonetizationManager::instance->StartNextDroneDeliveryTimer();
	Object()->Deactivate();
}
