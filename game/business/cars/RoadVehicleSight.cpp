// The part of RoadVehicle that looks ahead: it computes the next places of the car and what it would meet there.
//
// Each car claims the road that it needs to stop, and doesn't enter what others have claimed. It claims a bend or a crossing as a whole or
// waits before it, so that no car stops where others have to pass.

#include "game/business/cars/RoadVehicle.h"

#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/render/Model.h"
#include "game/player/controls/PlayerController.h"
#include "game/player/items/FreeGround.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/world/PlayerVechicle.h"
#include "game/shell/SceneMarks.h"

#include <algorithm>
#include <cmath>

static constexpr Vec3 usualSize{1.7f, 1.5f, 3.8f};
static constexpr float bodyOfPeople = 0.3f, elbowRoom = 1.3f; // metres: the radius of a person, and how far people on foot keep from a car's middle
static constexpr float roundness = 0.15f;                     // metres; people and things that overlap its side by less don't stop it
static constexpr float apart = 0.05f;                         // metres between two cars that pass each other
static constexpr float braking = 5, acceleration = 5;         // metres a second, each second
static constexpr float slowest = 0.8f;                        // metres a second, before a stop
static constexpr float patience = 8;                          // seconds; then others let it drive first
static constexpr float sight = 12;                            // metres within which it notices people; cars: twice, things: half as far
static constexpr double secondsBetweenLooks = 0.2;            // at things, which seldom move
static constexpr std::size_t foresight = 26, gap = 2;         // strides that it looks ahead, and that it keeps from an obstacle

static std::vector<Ref<RoadVehicle>> vehicles; // all active cars

const std::vector<Ref<RoadVehicle>>& RoadVehicle::Awake() { return vehicles; }
void RoadVehicle::OnEnabled() { vehicles.push_back(this); }
void RoadVehicle::OnDisabled() { std::erase(vehicles, Ref<RoadVehicle>(this)); }

// Measures the car, and makes it solid for the player and an obstacle for other people.
void RoadVehicle::MakeBody() {
	size = usualSize;
	const Ref<Model> model = Find<Model>();
	if (!model)
		return;
	size = model->BoundsHigh() - model->BoundsLow();
	centre = (model->BoundsHigh() + model->BoundsLow()) * 0.5f;
	if (!Find<Collider>()) {
		Object()->layer = movingLayer;
		Object()->Add<BoxCollider>()->size = {};
	}
	if (!Find<NavAgent>()) {
		const Ref<NavAgent> agent = Object()->Add<NavAgent>();
		agent->isLed = true;
		agent->girth = elbowRoom;
	}
}

// ---- driving along the route

std::optional<Vec3> RoadVehicle::NextPoint(std::size_t passed) const {
	if (passed < detour.size())
		return detour[passed];
	const std::size_t next = traverseCount + passed - detour.size();
	return next < vehicleRoute.size() ? std::optional(vehicleRoute[next]->Position()) : std::nullopt;
}

void RoadVehicle::Move(Place& place, float length, float seconds) const {
	const std::optional<Vec3> target = NextPoint(place.passed);
	if (!target)
		return;
	const Vec3 way = *target - place.position;
	const float distance = way.Length(), step = std::min(distance, length), rest = distance - step;
	place.position += way.Normalized() * step;
	if (!isReversing && rest > 0.00001f)
		place.rotation = TurnTowards(place.rotation, Quat::Facing(way), (rotationSpeed + 10 * rest * seconds) * seconds);
	if (rest < reach)
		place.passed++;
}

// Updates the speed and returns it: slower before a stop, 0 while something is in the way. Also claims the road ahead, or backs the car up.
float RoadVehicle::UpdateSpeed() {
	if (secondsBackingUp > 0) {
		BackUp();
		return speed = 0;
	}
	secondsThrough = std::max(0.f, secondsThrough - FrameTime());
	const float pace = detour.empty() && !isReversing ? vehicleSpeed : std::min(slowSpeed, vehicleSpeed);
	const bool mayDriveOn = MayDriveOn();
	const float before = speed;
	LookAround();
	const std::optional<Hindrance> inWay = FindInWay(pace);
	if (!mayDriveOn) { // claims only the road that it needs to stop, so that others can pass
		claimed = std::min(claimed, std::size_t(std::ceil(before * before / (4 * braking) / stride)));
		claimedWay = float(claimed) * stride;
	}
	speed = std::min(pace, speed + acceleration * FrameTime());
	if (inWay)
		speed = std::min({speed, std::sqrt(2 * braking * inWay->freeWay), inWay->freeWay / std::max(FrameTime(), 0.001f)});
	if (const std::optional<Vec3> rest = RestingPlace())
		speed = std::min(speed, std::max(slowest, std::sqrt(2 * braking * Distance(*rest, Object()->Position()))));
	if (inWay && inWay->freeWay < stride) {
		Wait(*inWay);
		return speed = 0;
	}
	secondsWaited = 0;
	secondsInVain = std::max(0.f, secondsInVain - FrameTime());
	waitsFor = none;
	makesRoom = false;
	return speed = mayDriveOn ? speed : std::max(0.f, before - 2 * braking * FrameTime());
}

// Returns the car's next stop: its place in a queue, or the last point of the route if no other comes before it. Else returns none.
std::optional<Vec3> RoadVehicle::RestingPlace() const {
	if (vehicleStopPoint)
		return vehicleStopPoint->Position();
	return traverseCount + 1 == vehicleRoute.size() ? std::optional(vehicleRoute.back()->Position()) : std::nullopt;
}

// ---- people, things and cars around it

// Returns the outermost item or vehicle around a part: a rack counts as one thing with its shelves and goods.
static Ref<SceneObject> ThingAround(const Ref<SceneObject>& part) {
	Ref<SceneObject> thing = part;
	for (Ref<SceneObject> above = part; above; above = above->Parent())
		if (above->Find<ItemPickandPlace>() || above->Find<PlayerVechicle>())
			thing = above;
	return thing;
}

RoadVehicle::Obstacle RoadVehicle::ThingWith(const Ref<Collider>& collider) {
	const Ref<SceneObject> thing = ThingAround(collider->Object());
	Vec3 low = collider->WorldBounds().low, high = collider->WorldBounds().high;
	for (const Ref<Collider>& part : thing->FindAllBelow<Collider>())
		if (!part->isTrigger && part->IsEnabled() && part->Object()->IsActiveInScene()) {
			const Collider::Bounds bounds = part->WorldBounds();
			low = {std::min(low.x, bounds.low.x), std::min(low.y, bounds.low.y), std::min(low.z, bounds.low.z)};
			high = {std::max(high.x, bounds.high.x), std::max(high.y, bounds.high.y), std::max(high.z, bounds.high.z)};
		}
	return {(low + high) * 0.5f, std::max(high.x - low.x, high.z - low.z) / 2, false, thing, high - low};
}

void RoadVehicle::LookAround() {
	const Vec3 here = Object()->Position();
	obstacles.clear();
	others.clear();
	for (const Ref<NavAgent>& agent : FindAgents(here, sight))
		if (!agent->Find<RoadVehicle>())
			obstacles.push_back({agent->Object()->Position(), bodyOfPeople, bool(agent->Find<PlayerController>()), agent->Object()});
	for (const Ref<RoadVehicle>& other : vehicles)
		if (other.Get() != this && Distance(other->Object()->Position(), here) < 2 * sight)
			others.push_back(other);
	if (GameTime() > nextLookAtThings) {
		nextLookAtThings = GameTime() + secondsBetweenLooks;
		LookAtThings();
	}
	for (const Obstacle& thing : things)
		if (thing.object)
			obstacles.push_back(thing);
}

void RoadVehicle::LookAtThings() {
	things.clear();
	for (const Ref<Collider>& collider : FindColliders(Object()->Position(), sight / 2, allLayers, &IsLoose))
		if (const Obstacle thing = ThingWith(collider); std::ranges::find(things, thing.object, &Obstacle::object) == things.end())
			things.push_back(thing);
}

// Returns whether the car would touch the obstacle there. Only obstacles on the side to which it drives count.
bool RoadVehicle::Covers(const Place& place, const Obstacle& obstacle, bool backwards) const {
	const Vec3 aside = place.rotation.Inverse() * (obstacle.place - place.position) - centre;
	const float along = backwards ? -aside.z : aside.z;
	return std::abs(aside.y) < size.y && std::abs(aside.x) < size.x / 2 + obstacle.radius - roundness && along > 0 && along < size.z / 2 + obstacle.radius;
}

// Returns how many metres two cars would overlap; below 0, how far they are apart.
float RoadVehicle::Overlap(const Place& place, const RoadVehicle& other, const Place& otherPlace) const {
	const Vec3 way = otherPlace.position + otherPlace.rotation * other.centre - place.position - place.rotation * centre;
	const float farthest = (size.x + size.z + other.size.x + other.size.z) / 2;
	if (way.Length() > farthest)
		return -farthest;
	float least = farthest;
	for (const Quat& turn : {place.rotation, otherPlace.rotation})
		for (const Vec3& side : {Vec3{1, 0, 0}, Vec3{0, 0, 1}}) {
			const Vec3 axis = turn * side;
			const auto reach = [&](const Quat& rotation, Vec3 body) {
				return std::abs(Dot(rotation * Vec3{body.x / 2, 0, 0}, axis)) + std::abs(Dot(rotation * Vec3{0, 0, body.z / 2}, axis));
			};
			least = std::min(least, reach(place.rotation, size) + reach(otherPlace.rotation, other.size) - std::abs(Dot(way, axis)));
		}
	return least;
}

// Returns whether the cars would touch. If they overlap already, only a larger overlap counts, so that they can drive apart.
bool RoadVehicle::Touches(const Place& place, const RoadVehicle& other, const Place& otherPlace) const {
	const float overlap = Overlap(place, other, otherPlace) + apart;
	return overlap > 0 && overlap > Overlap(Here(), other, otherPlace) + apart;
}

// Returns how many of the other car's next places this one must not enter: more if the other has waited longer, unless it waits for this one.
std::size_t RoadVehicle::TakenBy(const RoadVehicle& other) const {
	return other.wanted > 0 && other.secondsWaited > secondsWaited && !other.WaitsFor(*this) ? other.wanted : other.claimed;
}

std::optional<RoadVehicle::Hindrance> RoadVehicle::Meets(const Place& place, bool backwards) const {
	for (const Obstacle& obstacle : obstacles)
		if ((obstacle.isPlayer || secondsThrough == 0) && Covers(place, obstacle, backwards))
			return Hindrance{&obstacle, none};
	if (secondsThrough > 0)
		return std::nullopt;
	for (const Ref<RoadVehicle>& other : others) {
		if (Touches(place, *other, other->Here()))
			return Hindrance{nullptr, other};
		for (std::size_t i = 0; i < TakenBy(*other); i++)
			if (Touches(place, *other, other->ahead[i]))
				return Hindrance{nullptr, other};
	}
	return std::nullopt;
}

// Returns whether this is the car's place in the queue.
bool RoadVehicle::IsAtRest(const Place& place) const {
	return vehicleStopPoint && Distance(vehicleStopPoint->Position(), place.position) < stride;
}

// Returns whether the car may stop there: not in a bend, and not where the way of another car crosses.
bool RoadVehicle::MayStopAt(std::size_t place) const {
	static constexpr float straight = 0.998f, sameWay = 0.8f; // cosines of the largest angles between two directions
	static constexpr std::size_t around = 4;
	const Place& there = ahead[place];
	const Vec3 forward = there.rotation.Forward();
	for (std::size_t i = place - std::min(place, around); i < std::min(place + around, ahead.size()); i++)
		if (Dot(forward, ahead[i].rotation.Forward()) < straight)
			return false;
	return std::ranges::none_of(others, [&](const Ref<RoadVehicle>& other) {
		return std::ranges::any_of(other->ahead, [&](const Place& next) { return Dot(forward, next.rotation.Forward()) < sameWay && Overlap(there, *other, next) > -apart; });
	});
}

std::size_t RoadVehicle::WhereItMayStop(std::size_t from, std::size_t to) const {
	while (from > 0 && from < to && !MayStopAt(from - 1))
		from++;
	return std::min(from, to);
}

std::optional<RoadVehicle::Hindrance> RoadVehicle::FindInWay(float pace) {
	ahead.clear();
	std::size_t last = 0; // how many places it may drive
	std::optional<Hindrance> found;
	for (Place place = Here(); ahead.size() < foresight && NextPoint(place.passed) && !IsAtRest(place); last += !found) {
		Move(place, stride, stride / pace);
		if (!found)
			found = Meets(place, isReversing);
		ahead.push_back(place);
	}
	claimedWay = std::max(0.f, claimedWay - speed * FrameTime());
	// The car keeps the places that it had claimed: no other car can be there, and giving them up would need a sudden stop.
	const std::size_t before = std::size_t(claimedWay / stride);
	if (found) {
		last -= std::min(last, gap);
		const std::size_t least = std::min(last, before);
		while (last > least && !MayStopAt(last - 1))
			last--;
		found->freeWay = float(last) * stride;
	}
	claimed = WhereItMayStop(std::min(last, std::size_t(speed * speed / (2 * braking) / stride) + 1), last);
	claimedWay = float(claimed) * stride;
	wanted = secondsWaited > patience && IsHeldUpByTraffic() ? WhereItMayStop(last + 1, ahead.size()) : 0;
	return found;
}

// Moves a new car back along the road until it is behind all others there. If it came before one that still waits to enter the road, the two
// could block each other in a queue, where the earlier car has the place in front.
void RoadVehicle::EnterRoad() {
	Place place = Here();
	const Vec3 back = place.rotation * Vec3{0, 0, -stride};
	const auto isTaken = [&](const Ref<RoadVehicle>& other) {
		const Vec3 way = place.rotation.Inverse() * (other->Object()->Position() - place.position);
		const bool isBehind = way.z < 0 && std::abs(way.x) < size.x / 2 && Dot(other->Object()->Rotation().Forward(), back) < 0;
		return isBehind || Overlap(place, *other, other->Here()) > -stride;
	};
	while (std::ranges::any_of(vehicles, [&](const Ref<RoadVehicle>& other) { return other.Get() != this && isTaken(other); }))
		place.position += back;
	Object()->SetPosition(place.position);
}
