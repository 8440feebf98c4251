/*
 * Moves a vehicle along a list of points, frame by frame, and tells subclasses when it halts in a
 * queue or reaches the end. Drive() starts a route from its first point,
 * UpdateEnqueueCustomerTarget() sets a halt on the way, and GoOn() lifts it and continues with the
 * same next point.
 */
#include "game/business/RoadVehicle.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"

#include <algorithm>

REGISTER(RoadVehicle)

std::vector<Ref<SceneObject>> Reversed(std::vector<Ref<SceneObject>> route) {
	std::reverse(route.begin(), route.end());
	return route;
}

void RoadVehicle::OnCreated() {
	anim = Object()->FindBelow<Animator>();
}

void RoadVehicle::SetDriving(bool drives) {
	isDriving = drives;
	IfThere(anim)->Set("drive", drives);
}

void RoadVehicle::Drive(const std::vector<Ref<SceneObject>>& route) {
	vehicleRoute = route;
	traverseCount = 0;
	isReversing = false;
	SetDriving(!route.empty());
}

void RoadVehicle::BackOut(Ref<SceneObject> point) {
	// Drive() clears isReversing, so the flag can only be set afterwards.
	Drive({point});
	isReversing = true;
}

void RoadVehicle::GoOn() {
	vehicleStopPoint = none;
	stopPointIndex = -1;
	// After the last point it stays put, which also keeps OnEveryFrame() from reading beyond the
	// route.
	SetDriving(traverseCount < vehicleRoute.size());
}

void RoadVehicle::UpdateEnqueueCustomerTarget(int place, Ref<SceneObject> point) {
	// Comes first because it clears both fields that are set next.
	GoOn();
	stopPointIndex = place;
	vehicleStopPoint = point;
}

// Also when a slow frame carries it past.
static bool Passes(Vec3 from, Vec3 to, Vec3 point, float reach) {
	const Vec3 way = to - from, aside = point - from;
	// Finds the spot on this frame's way that is nearest to the point. From 0 to 2 with the point
	// at 1, part is 2 / 4 = 0.5 and the distance 0, though both ends are 1 away. Without movement,
	// the check avoids a division by zero.
	const float square = Dot(way, way), part = square > 0 ? Dot(way, aside) / square : 0;
	return Distance(Lerp(from, to, part), point) < reach;
}

void RoadVehicle::OnEveryFrame() {
	if (!isDriving)
		return;
	const Ref<SceneObject> next = vehicleRoute[traverseCount];
	const Vec3 before = Object()->Position();
	MoveVehicle(next->Position());
	if (vehicleStopPoint && Passes(before, Object()->Position(), vehicleStopPoint->Position(), reach)) {
		// Stops before the callback, so that OnStop() can call GoOn() and have it last.
		SetDriving(false);
		OnStop();
	} else if (Distance(Object()->Position(), next->Position()) < reach && ++traverseCount == vehicleRoute.size()) {
		Object()->SetPosition(next->Position());
		// A vehicle that backed out keeps its heading.
		if (!isReversing)
			Object()->SetRotation(next->Rotation());
		SetDriving(false);
		OnRouteEnd();
	}
}

void RoadVehicle::MoveVehicle(Vec3 target) {
	const Vec3 way = target - Object()->Position();
	// The step is never longer than the way left, so it can't overshoot the target.
	const float distance = way.Length(), step = std::min(distance, vehicleSpeed * FrameTime()), rest = distance - step;
	Object()->SetPosition(Object()->Position() + way.Normalized() * step);
	if (isReversing || rest < 0.00001f)
		return;
	// With 10 units left and a frame of 0.02 seconds, 60 + 10 * 10 * 0.02 gives 62 degrees a
	// second, so 1.24 degrees in this frame.
	const float most = (rotationSpeed + 10 * rest * FrameTime()) * FrameTime();
	Object()->SetRotation(TurnTowards(Object()->Rotation(), Quat::Facing(way), most));
}
