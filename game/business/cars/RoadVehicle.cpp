/*
 * Moves a car along its route frame by frame. Drive() sets the route; OnEveryFrame() then takes
 * the speed from UpdateSpeed(), moves a copy of the car's place and writes it back. Reaching a
 * queue place halts the car until it is told to go on, while the last point ends in a short glide.
 */
#include "game/business/cars/RoadVehicle.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"

#include <algorithm>

REGISTER(RoadVehicle)

static constexpr float parkingSeconds = 0.3f;

std::vector<Ref<SceneObject>> Reversed(std::vector<Ref<SceneObject>> route) {
	std::reverse(route.begin(), route.end());
	return route;
}

void RoadVehicle::OnCreated() {
	anim = Object()->FindBelow<Animator>();
	MakeBody();
}

void RoadVehicle::SetDriving(bool drives) {
	isDriving = drives;
	parking.Stop();
	ahead.clear();
	// Both count places of `ahead`, so they must not outlive its contents.
	claimed = wanted = 0;
	if (!drives)
		speed = 0;
	IfThere(anim)->Set("drive", drives);
}

void RoadVehicle::Drive(const std::vector<Ref<SceneObject>>& route) {
	vehicleRoute = route;
	traverseCount = 0;
	isReversing = false;
	detour.clear();
	if (!std::exchange(isOnRoad, true))
		EnterRoad();
	SetDriving(!route.empty());
}

void RoadVehicle::BackOut(Ref<SceneObject> point) {
	Drive({point});
	// Must follow Drive(), which resets it.
	isReversing = true;
}

void RoadVehicle::GoOn() {
	vehicleStopPoint = none;
	stopPointIndex = -1;
	SetDriving(traverseCount < vehicleRoute.size());
}

void RoadVehicle::UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) {
	GoOn();
	stopPointIndex = place;
	vehicleStopPoint = point;
}

// Returns whether the step from `from` to `to` comes near the point, also if the step is long and ends behind it.
static bool Passes(Vec3 from, Vec3 to, Vec3 point, float reach) {
	const Vec3 way = to - from, aside = point - from;
	// The point's share of the step: 1 m along a 2 m step gives 2 / 4 = 0.5. A step of length 0
	// gives 0 instead of a division by zero.
	const float square = Dot(way, way), part = square > 0 ? Dot(way, aside) / square : 0;
	return Distance(Lerp(from, to, part), point) < reach;
}

void RoadVehicle::OnEveryFrame() {
	isOnRoad = true; // also a car that stood parked when the game began
	if (!isDriving)
		return;
	const float length = UpdateSpeed() * FrameTime(); // 0 while the car backs up: UpdateSpeed() moves it then
	const Place before = Here();
	Place place = before;
	if (length > 0)
		Move(place, length, FrameTime());
	KeepPeopleOff();
	Object()->SetPosition(place.position);
	Object()->SetRotation(place.rotation);
	if (vehicleStopPoint && Passes(before.position, place.position, vehicleStopPoint->Position(), reach)) {
		SetDriving(false);
		OnStop();
	} else if (place.passed > 0 && !detour.empty()) {
		// Leaves traverseCount alone, since FindWayRound() has already moved it past the points
		// that the detour skips.
		detour.erase(detour.begin());
	} else if (place.passed > 0 && ++traverseCount == vehicleRoute.size()) {
		// Stops any glide, so it comes before ParkAt(); OnRouteEnd() comes last, so that a Drive()
		// in it can cancel the new glide.
		SetDriving(false);
		ParkAt(vehicleRoute.back());
		OnRouteEnd();
	}
}

void RoadVehicle::ParkAt(Ref<SceneObject> point) {
	parking = BringTo(Object(), {point->Position(), isReversing ? Object()->Rotation() : point->Rotation()}, parkingSeconds);
}
