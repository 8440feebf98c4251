// The part of RoadVehicle for things in its way: the horn, pushing aside, backing up and driving round.

#include "game/business/cars/RoadVehicle.h"

#include "engine/audio/Sound.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/player/items/FreeGround.h"

#include <algorithm>
#include <cmath>

static constexpr float hornAfter = 1.5f, hornEvery = 6; // seconds
static constexpr float wayRoundAfter = 3, wayRoundEvery = 1; // seconds
static constexpr float throughAfter = 60, throughFor = 5; // seconds of waiting in vain before a car drives through things, and for how long
static constexpr float room = 0.9f;                     // metres from an obstacle to the car's tail at which the car turns back to its lane
static constexpr float turningOut = 1.6f, turningIn = 3; // metres along the lane, to leave it and to come back
static constexpr float sharpBend = 0.5f;                 // cosine of the angle between the lane and the way to the next point
static constexpr float asides[] = {2.3f, -2.3f, 3.2f, -3.2f}; // metres beside the lane; right first, so that two cars can pass
static constexpr float aboveKerbs = 0.3f; // metres above the road; lower things, such as kerbs, don't stop a car

// Returns whether a repeated moment lies in this frame: `first` seconds after the start, and then after every `every` seconds.
static bool IsDue(float since, float first, float every) {
	const auto times = [&](float seconds) { return std::floor((seconds - first) / every); };
	return since >= first && times(since) != times(since - FrameTime());
}

bool RoadVehicle::WaitsFor(const RoadVehicle& other) const {
	Ref<RoadVehicle> next = waitsFor;
	for (std::size_t i = 0; i < Awake().size() && next; i++, next = next->waitsFor)
		if (next.Get() == &other)
			return true;
	return false;
}

// Returns whether the car waits in a row of cars whose first one is driving.
bool RoadVehicle::IsHeldUpByTraffic() const {
	const RoadVehicle* first = this;
	for (std::size_t i = 0; i < Awake().size() && first->waitsFor; i++)
		first = first->waitsFor.Get();
	return first != this && first->speed > 0;
}

// Returns whether only driving through can end the wait.
bool RoadVehicle::WaitsInVain(const Hindrance& hindrance) const {
	if (hindrance.obstacle)
		return !hindrance.obstacle->isPlayer;
	return hindrance.car->WaitsFor(*this) || (hindrance.car->speed == 0 && hindrance.car->secondsWaited == 0);
}

// Asks people and things in the way to move, or drives round them. Waits for another car, unless the two wait for each other or the car
// in front has to back up: then this one drives round or backs up.
void RoadVehicle::Wait(const Hindrance& hindrance) {
	secondsWaited += FrameTime();
	waitsFor = hindrance.car;
	if (WaitsInVain(hindrance) && (secondsInVain += FrameTime()) > throughAfter) {
		secondsInVain = 0;
		secondsThrough = throughFor;
		return;
	}
	const bool isJam = hindrance.car && hindrance.car->WaitsFor(*this);
	makesRoom = hindrance.car && ((hindrance.car->makesRoom && IsBehind(*hindrance.car)) || (isJam && HasToMakeRoom(*hindrance.car)));
	if (hindrance.obstacle && IsDue(secondsWaited, hornAfter, hornEvery))
		PlaySoundAt(horn.name, Object()->Position());
	if (hindrance.obstacle && !hindrance.obstacle->isPlayer)
		AskToMove(*hindrance.obstacle);
	if ((hindrance.obstacle || isJam) && (makesRoom || IsDue(secondsWaited, wayRoundAfter, wayRoundEvery)) && FindWayRound(hindrance))
		return;
	if (makesRoom)
		secondsBackingUp = secondsBack + secondsLettingPass;
}

// ---- people and things

// Moves a person or a thing out of the way: first to the nearer side, and if that doesn't help, for some seconds to each side in turn.
void RoadVehicle::AskToMove(const Obstacle& obstacle) {
	static constexpr float pace = 1, paceOfThings = 2, secondsEachSide = 3;
	const Place& there = *std::ranges::min_element(ahead, {}, [&](const Place& place) { return Distance(place.position, obstacle.place); });
	const Vec3 right = there.rotation * Vec3{1, 0, 0};
	const int turn = int(secondsWaited / secondsEachSide);
	const bool isToTheRight = turn == 0 ? Dot(obstacle.place - there.position, right) > 0 : turn % 2 == 1;
	const Vec3 aside = isToTheRight ? right : right * -1;
	if (const Ref<NavAgent> person = obstacle.object->Find<NavAgent>()) {
		if (secondsWaited > hornAfter)
			person->StepAside(aside * pace);
	} else {
		PushAside(obstacle, aside * (paceOfThings * FrameTime()));
	}
}

// Moves a thing by a step, with all that stands on it, and pushes things beside it, too. Returns false if something solid is in the way.
bool RoadVehicle::PushAside(const Obstacle& obstacle, Vec3 step, int thingsBefore) const {
	static constexpr int mostThings = 8; // pushed in a row
	const Ref<SceneObject> thing = obstacle.object;
	const Quat way = Quat::Facing(step);
	const Vec3 right = way * Vec3{1, 0, 0};
	const float width = std::abs(right.x) * obstacle.size.x + std::abs(right.z) * obstacle.size.z; // a wider check would find a wall that only stands beside the thing
	const Vec3 place = obstacle.place + step + way.Forward() * (obstacle.radius / 2), frontHalf{width, 2 * aboveKerbs, obstacle.radius};
	for (const Ref<Collider>& beside : FindCollidersInBox({place.x, Object()->Position().y + 2 * aboveKerbs, place.z}, frontHalf, way)) {
		if (beside->isTrigger || beside->Object()->IsBelow(*thing) || beside->Object()->IsBelow(*Object()))
			continue;
		const bool isBefore = Dot(beside->WorldBounds().Centre() - obstacle.place, step) > 0;
		if (!IsLoose(beside) || (isBefore && (thingsBefore == mostThings || !PushAside(ThingWith(beside), step, thingsBefore + 1))))
			return false;
	}
	thing->SetPosition(thing->Position() + step);
	return true;
}

// Makes people who touch the car step aside. After the horn, AskToMove() does that instead.
void RoadVehicle::KeepPeopleOff() const {
	static constexpr float pace = 2.5f;
	const Quat rotation = Object()->Rotation();
	for (const Obstacle& obstacle : obstacles) {
		const Vec3 aside = rotation.Inverse() * (obstacle.place - Object()->Position()) - centre;
		const bool isInIt = std::abs(aside.x) < size.x / 2 + obstacle.radius && std::abs(aside.z) < size.z / 2 && std::abs(aside.y) < size.y;
		if (!isInIt || obstacle.isPlayer || secondsWaited > hornAfter)
			continue;
		if (const Ref<NavAgent> person = obstacle.object->Find<NavAgent>())
			person->StepAside(rotation * Vec3{std::copysign(pace, aside.x), 0, 0});
	}
}

// ---- other cars

bool RoadVehicle::IsBehind(const RoadVehicle& other) const {
	return Dot(Object()->Position() - other.Object()->Position(), other.Object()->Rotation().Forward()) < 0;
}

// Returns whether this car has to back up for one that it faces. The car that came later gives way first.
bool RoadVehicle::HasToMakeRoom(const RoadVehicle& other) const {
	static constexpr float patience = 6;
	const auto first = std::ranges::find_if(Awake(), [&](const Ref<RoadVehicle>& car) { return car.Get() == this || car.Get() == &other; });
	return secondsWaited > (first->Get() == this ? 3 * patience : patience);
}

// Backs up for some seconds while the way behind is free, then stands and lets the other car pass.
void RoadVehicle::BackUp() {
	secondsBackingUp -= FrameTime();
	secondsInVain += FrameTime();
	LookAround();
	Place place = Here();
	const Vec3 back = place.rotation * Vec3{0, 0, -1};
	place.position += back * stride;
	if (secondsBackingUp > secondsLettingPass && IsFree(place, true))
		Object()->SetPosition(Object()->Position() + back * (slowSpeed * FrameTime()));
}

// ---- driving round

bool RoadVehicle::FindWayRound(const Hindrance& hindrance) {
	const Vec3 here = Object()->Position();
	const std::size_t before = traverseCount;
	if (isReversing || vehicleStopPoint)
		return false;
	const Vec3 place = hindrance.car ? hindrance.car->Object()->Position() : hindrance.obstacle->place;
	const float radius = hindrance.car ? hindrance.car->size.z / 2 : hindrance.obstacle->radius;
	const Vec3 forward = (*NextPoint(0) - here).Normalized(), right = Vec3{forward.z, 0, -forward.x};
	const float past = Dot(place - here, forward) + radius + size.z / 2 + room;
	detour.clear();
	const Vec3 end = here + forward * (past + turningIn);
	while (traverseCount < vehicleRoute.size() && Dot(vehicleRoute[traverseCount]->Position() - end, forward) < 0)
		traverseCount++;
	// At the end of the route, or before a sharp bend that it would miss, the car waits instead.
	if (traverseCount == vehicleRoute.size() || Dot((vehicleRoute[traverseCount]->Position() - end).Normalized(), forward) < sharpBend) {
		traverseCount = before;
		return false;
	}
	for (const float aside : asides) {
		detour = {here + forward * turningOut + right * aside, here + forward * past + right * aside, end};
		if (IsDetourFree())
			return true;
	}
	detour.clear();
	traverseCount = before;
	return false;
}

bool RoadVehicle::IsDetourFree() const {
	Place place = Here();
	while (place.passed < detour.size()) {
		Move(place, stride, stride / slowSpeed);
		if (!IsFree(place, false) || std::ranges::any_of(others, [&](const Ref<RoadVehicle>& other) { return other->WillPass(place, *this); }))
			return false;
	}
	return true;
}

bool RoadVehicle::WillPass(const Place& place, const RoadVehicle& other) const {
	return speed > 0 && std::ranges::any_of(ahead, [&](const Place& next) { return Overlap(next, other, place) > 0; });
}

// Returns whether the car would fit there. It also checks walls, since a detour may lead into one.
bool RoadVehicle::IsFree(const Place& place, bool backwards) const {
	if (Meets(place, backwards))
		return false;
	const std::vector<Ref<Collider>> solid = FindCollidersInBox(place.position + place.rotation * centre + Vec3{0, aboveKerbs, 0}, {size.x, 2 * aboveKerbs, size.z}, place.rotation);
	return std::ranges::all_of(solid, [this](const Ref<Collider>& collider) { return collider->isTrigger || collider->Object()->IsBelow(*Object()); });
}
