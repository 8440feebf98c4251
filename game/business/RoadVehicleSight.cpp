// The half of RoadVehicle that looks ahead: it drives on in its mind and sees whom it would meet.

#include "game/business/RoadVehicle.h"

#include "engine/audio/Sound.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "game/player/controls/PlayerController.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/world/PlayerVechicle.h"

#include <algorithm>
#include <cmath>

// Sets a car's speed by what it would meet on its way. SpeedNow gathers obstacles with LookAround,
// and FindInWay moves an imagined Place along the coming points with Move until Covers finds an
// overlap. The free way found like this limits the speed. When it is too short, Wait hoots, looks
// for a detour or in the end drives on regardless. Points of the detour come before those of the
// route, in one count that NextPoint resolves. SpeedNow has to run once a frame, since its timers
// count by FrameTime.
static constexpr int layerOfWhatComesAndGoes = 4;
static constexpr Vec3 usualSize{1.7f, 1.5f, 3.8f};
static constexpr float bodyOfPeople = 0.3f, elbowRoom = 1.3f;    // people on foot keep so far from its middle
static constexpr float gap = 0.9f;                               // before whoever is in its way
static constexpr float roundness = 0.15f;                        // two cars pass each other so closely
static constexpr float sameStart = 2;                            // who came to the road there in the same moment lets the elder go first
static constexpr float braking = 5, acceleration = 5;            // metres a second, each second
static constexpr float slowest = 0.8f, slowSpeed = 2.5f;
static constexpr float stride = 0.6f, sight = 12;                // between two looks, and how far it looks around
static constexpr float hornAfter = 1.5f, hornEvery = 6;          // seconds
static constexpr float wayRoundAfter = 3, wayRoundEvery = 1;
static constexpr float stubbornAfter = 20, stubbornSeconds = 3;  // where there is no way round
static constexpr float turningOut = 1.6f;
static constexpr float asides[] = {2.3f, -2.3f, 3.2f, -3.2f};    // to the right first, so that two who meet pass each other

// In the order in which they were enabled. LookAround tells the elder of two cars by it, so it
// must be kept.
static std::vector<Ref<RoadVehicle>> vehicles; // awake

const std::vector<Ref<RoadVehicle>>& RoadVehicle::Awake() { return vehicles; }
void RoadVehicle::OnEnabled() { vehicles.push_back(this); }
void RoadVehicle::OnDisabled() { std::erase(vehicles, Ref<RoadVehicle>(this)); }

// The player can't walk through it, and people walk round it.
void RoadVehicle::MakeBody() {
	// Stays when there is no model; the car then gets neither collider nor agent here.
	size = usualSize;
	const Ref<Model> model = Find<Model>();
	if (!model)
		return;
	size = model->BoundsHigh() - model->BoundsLow();
	centre = (model->BoundsHigh() + model->BoundsLow()) * 0.5f;
	if (!Find<Collider>()) {
		Object()->layer = layerOfWhatComesAndGoes;
		Object()->Add<BoxCollider>()->size = {};
	}
	if (!Find<NavAgent>()) {
		const Ref<NavAgent> agent = Object()->Add<NavAgent>();
		agent->isLed = true;
		agent->girth = elbowRoom;
	}
}

// ---- its way

std::optional<Vec3> RoadVehicle::NextPoint(std::size_t passed) const {
	if (passed < detour.size())
		return detour[passed];
	// With 2 detour points and traverseCount 5, passed 0 and 1 are the detour and 2 is route point
	// 5.
	const std::size_t next = traverseCount + passed - detour.size();
	return next < vehicleRoute.size() ? std::optional(vehicleRoute[next]->Position()) : std::nullopt;
}

void RoadVehicle::Move(Place& place, float length, float seconds) const {
	const std::optional<Vec3> target = NextPoint(place.passed);
	if (!target)
		return;
	// A step ends at the target at the latest, and length left over is dropped. The position goes
	// straight to the target, whatever the rotation.
	const Vec3 way = *target - place.position;
	const float distance = way.Length(), step = std::min(distance, length), rest = distance - step;
	place.position += way.Normalized() * step;
	// Almost at the target there is no direction left to face, and a reversing car keeps its
	// rotation.
	if (!isReversing && rest > 0.00001f)
		place.rotation = TurnTowards(place.rotation, Quat::Facing(way), (rotationSpeed + 10 * rest * seconds) * seconds);
	if (rest < reach)
		place.passed++;
}

// It comes to rest gently, and sets out again.
float RoadVehicle::SpeedNow() {
	secondsStubborn -= FrameTime();
	const float pace = detour.empty() && secondsStubborn <= 0 && !isReversing ? vehicleSpeed : std::min(slowSpeed, vehicleSpeed);
	const bool mayDriveOn = MayDriveOn();
	const float before = speed;
	// inWay points into this vector, so it has to live until Wait is done.
	const std::vector<Obstacle> obstacles = LookAround();
	float freeWay = sight;
	const Obstacle* const inWay = FindInWay(obstacles, pace, freeWay);
	// The root is the speed from which it can still stop within the free way: 0.9 m allows 3
	// metres a second, the full 12 m about 11. The last term keeps a single frame from going
	// beyond the free way.
	speed = std::min({pace, speed + acceleration * FrameTime(), std::sqrt(2 * braking * freeWay), freeWay / std::max(FrameTime(), 0.001f)});
	// Without `slowest` it would creep ever slower towards the place.
	if (const std::optional<Vec3> rest = RestingPlace())
		speed = std::min(speed, std::max(slowest, std::sqrt(2 * braking * Distance(*rest, Object()->Position()))));
	// By strides, freeWay comes out as 0, 0, 0.3, 0.9 and so on, so it stops for what it meets in
	// the first three.
	if (inWay && freeWay < stride) {
		Wait(*inWay);
		return speed = 0;
	}
	// A frame with enough free way ends the waiting, so the times in Wait count one unbroken stop.
	secondsWaited = 0;
	waitsFor = none;
	// Without leave to drive on it brakes twice as hard, from the speed before this frame: 5
	// metres a second are gone in half a second.
	return speed = mayDriveOn ? speed : std::max(0.f, before - 2 * braking * FrameTime());
}

// Where it will stand, when that comes next.
std::optional<Vec3> RoadVehicle::RestingPlace() const {
	if (vehicleStopPoint)
		return vehicleStopPoint->Position();
	return traverseCount + 1 == vehicleRoute.size() ? std::optional(vehicleRoute.back()->Position()) : std::nullopt;
}

// ---- who and what is there

static bool IsLoose(const Ref<Collider>& collider) {
	const Ref<SceneObject> object = collider->Object();
	// What belongs to an agent is left out, since LookAround counts people and cars by themselves.
	return !collider->isTrigger && !object->FindAbove<NavAgent>() && (object->FindAbove<RigidBody>() || object->FindAbove<ItemPickandPlace>() || object->FindAbove<PlayerVechicle>());
}

std::vector<RoadVehicle::Obstacle> RoadVehicle::LookAround() const {
	std::vector<Obstacle> obstacles;
	const Vec3 here = Object()->Position();
	for (const Ref<NavAgent>& agent : FindAgents(here, sight)) {
		const bool isPlayer = bool(agent->Find<PlayerController>());
		// Cars have agents too, but they follow below with their true length. While it is
		// stubborn, only the player counts.
		if (!agent->Find<RoadVehicle>() && (isPlayer || secondsStubborn <= 0))
			obstacles.push_back({agent->Object()->Position(), bodyOfPeople, none, isPlayer});
	}
	if (secondsStubborn > 0)
		return obstacles;
	bool isYounger = false;
	for (const Ref<RoadVehicle>& other : vehicles) {
		const float distance = Distance(other->Object()->Position(), here);
		// From itself on, the list holds cars that were enabled later. The elder ignores those
		// nearer than 2 m while they still see it, so two that start in one place don't block each
		// other.
		isYounger = isYounger || other.Get() == this;
		if (other.Get() == this || distance > sight || (isYounger && distance < sameStart))
			continue;
		// Three circles cover the long body: at 1.7 by 3.8 m their radius is 0.85, and they lie
		// 1.05 behind, at and 1.05 before the middle.
		const float radius = other->size.x / 2, ends = other->size.z / 2 - radius;
		for (const float along : {-ends, 0.f, ends})
			obstacles.push_back({other->Object()->Position() + other->Object()->Rotation() * (other->centre + Vec3{0, 0, along}), radius, other});
	}
	for (const Ref<Collider>& collider : FindColliders(here, sight / 2))
		if (IsLoose(collider)) {
			const Collider::Bounds bounds = collider->WorldBounds();
			obstacles.push_back({bounds.Centre(), std::max(bounds.Size().x, bounds.Size().z) / 2, none});
		}
	return obstacles;
}

// What it has passed by half is no longer in its way.
bool RoadVehicle::Covers(const Place& place, const Obstacle& obstacle) const {
	// In the car's own frame, x is to the side and z ahead. For a car of the usual size, a person
	// counts within 1 m to the side and 2.2 m ahead of its middle.
	const Vec3 aside = place.rotation.Inverse() * (obstacle.place - place.position) - centre;
	const float ahead = isReversing ? -aside.z : aside.z;
	return std::abs(aside.y) < size.y && std::abs(aside.x) < size.x / 2 + obstacle.radius - roundness && ahead > 0 && ahead < size.z / 2 + obstacle.radius;
}

const RoadVehicle::Obstacle* RoadVehicle::FindInWay(const std::vector<Obstacle>& obstacles, float pace, float& freeWay) const {
	// Braking distance and some spare, for the pace it wants and not its present speed, so that a
	// standing car looks far enough. At 2.5 that is 0.625 + 1.2 + 0.9 = 2.725 m.
	const float length = pace * pace / (2 * braking) + 2 * stride + gap;
	Place place = Here();
	for (float way = 0; way < length && NextPoint(place.passed); way += stride) {
		Move(place, stride, stride / pace);
		for (const Obstacle& obstacle : obstacles)
			if (Covers(place, obstacle)) {
				// `way` is what it had driven before this stride. If nothing is met, freeWay stays
				// as the caller set it.
				freeWay = std::max(0.f, way - gap);
				return &obstacle;
			}
	}
	return nullptr;
}

// ---- something is in its way

bool RoadVehicle::WaitsFor(const RoadVehicle& other) const {
	Ref<RoadVehicle> next = waitsFor;
	// The number of cars bounds the walk, as the chain may run in a ring that doesn't contain
	// `other`.
	for (std::size_t i = 0; i < vehicles.size() && next; i++, next = next->waitsFor)
		if (next.Get() == &other)
			return true;
	return false;
}

static bool Comes(float since, float first, float every) { // in this frame
	// Counts whole periods since `first`; when the count differs from that of the last frame, a
	// new one has begun. With 1.5 and 6 that happens at 1.5, 7.5 and 13.5 seconds.
	const auto times = [&](float seconds) { return std::floor((seconds - first) / every); };
	return since >= first && times(since) != times(since - FrameTime());
}

// A car that itself waits for something will drive on, unless both wait for each other.
void RoadVehicle::Wait(const Obstacle& obstacle) {
	secondsWaited += FrameTime();
	waitsFor = obstacle.car;
	if (obstacle.isPlayer && Comes(secondsWaited, hornAfter, hornEvery))
		PlaySoundAt(horn.name, Object()->Position());
	if (obstacle.car && !obstacle.car->WaitsFor(*this))
		return;
	// Tried at 3, 4, 5 seconds and so on rather than in each frame, since it drives every detour
	// in its mind.
	if (Comes(secondsWaited, wayRoundAfter, wayRoundEvery) && FindWayRound(obstacle))
		return;
	// Not for the player, whom LookAround reports even to a stubborn car.
	if (secondsWaited > stubbornAfter && !obstacle.isPlayer) {
		LogInfo(Format("{0} found no way round and drives on", Object()->name));
		secondsStubborn = stubbornSeconds;
	}
}

bool RoadVehicle::FindWayRound(const Obstacle& obstacle) {
	const Vec3 here = Object()->Position();
	const std::size_t before = traverseCount;
	if (isReversing || vehicleStopPoint)
		return false;
	// From here NextPoint(0) is a point of the route. There is one, because FindInWay only finds
	// obstacles on a way that still has a next point.
	detour.clear();
	const Vec3 forward = (*NextPoint(0) - here).Normalized(), right = Vec3{forward.z, 0, -forward.x};
	// So far ahead the car is wholly past it: for a person 2 m away and a usual car, 2 + 0.3 + 1.9
	// + 0.9 = 5.1 m. Route points before that are skipped, or it would turn back to them.
	const float past = Dot(obstacle.place - here, forward) + obstacle.radius + size.z / 2 + gap;
	while (Dot(vehicleRoute[traverseCount]->Position() - here, forward) < past)
		if (++traverseCount == vehicleRoute.size()) { // it stands where this one is going
			traverseCount = before;
			return false;
		}
	for (const float aside : asides) {
		// It pulls out, then passes alongside; after these two points the route goes on at
		// traverseCount.
		detour = {here + forward * turningOut + right * aside, here + forward * past + right * aside};
		if (IsDetourFree())
			return true;
	}
	// No side is free, so the skipped route points are given back.
	detour.clear();
	traverseCount = before;
	return false;
}

bool RoadVehicle::IsDetourFree() const {
	const std::vector<Obstacle> obstacles = LookAround();
	Place place = Here();
	while (place.passed < detour.size()) {
		Move(place, stride, stride / slowSpeed);
		for (const Obstacle& obstacle : obstacles)
			if (Covers(place, obstacle))
				return false;
		// Finds walls and other fixed things, which LookAround doesn't list. The box is raised
		// above the car's middle, away from the ground, and the car's own colliders don't count.
		for (const Ref<Collider>& collider : FindCollidersInBox(place.position + place.rotation * centre + Vec3{0, 0.3f, 0}, {size.x, 0.6f, size.z}, place.rotation))
			if (!collider->isTrigger && !collider->Object()->IsBelow(*Object()))
				return false;
	}
	return true;
}
