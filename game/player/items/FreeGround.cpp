/*
 * Looks for ground on which a thing or a person can stand without blocking anything.
 * FindGroundNear() searches outwards in rings and asks FindGroundFor() at each spot, which
 * combines the navigation ground, a short ray for pallets and a box test against colliders. A spot
 * found this way counts only if a straight way leads there. Nothing here moves the thing; the
 * callers get a position.
 */
#include "game/player/items/FreeGround.h"

#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/world/PlayerVechicle.h"
#include "game/shell/SceneMarks.h"

#include <algorithm>
#include <cmath>

bool IsLoose(const Ref<Collider>& collider) {
	const Ref<SceneObject> object = collider->Object();
	return !collider->isTrigger && !object->FindAbove<NavAgent>() && (object->FindAbove<RigidBody>() || object->FindAbove<ItemPickandPlace>() || object->FindAbove<PlayerVechicle>());
}

static bool IsSamePlace(Vec3 a, Vec3 b) { // ignores heights
	constexpr float exact = 0.1f; // metres
	return std::hypot(a.x - b.x, a.z - b.z) < exact;
}

static bool IsInTheWay(const Ref<Collider>& other) {
	// Triggers are no obstacles, except those of doorways and ramps, which have to stay clear.
	return !other->isTrigger || IsDoorway(other->Object()) || IsRamp(other->Object());
}

// Returns the lowest and the highest corner of a thing or a person, relative to its place.
static std::pair<Vec3, Vec3> BoundsOf(const SceneObject& thing) {
	if (const Ref<CharacterMotor> person = thing.Find<CharacterMotor>())
		return {{-person->radius, 0, -person->radius}, {person->radius, person->height, person->radius}};
	const Ref<Model> model = thing.Find<Model>();
	return model ? std::pair(model->BoundsLow(), model->BoundsHigh()) : std::pair<Vec3, Vec3>();
}

std::optional<Vec3> FindGroundFor(const SceneObject& thing, const Pose& place) {
	constexpr float reach = 1.5f, aboveGround = 0.1f, highestPallet = 0.2f; // metres
	Vec3 ground;
	// The navigation point may lie up to 1.5 m away. If it is 0.1 m or more to the side, the place
	// itself has no ground.
	if (!FindNavPoint(place.position, reach, ground) || !IsSamePlace(ground, place.position))
		return {};
	if (const RayHit top = CastRay(ground + Vec3{0, highestPallet, 0}, {0, -1, 0}, highestPallet, allLayers, Triggers::Ignore))
		ground = top.point; // the navigation ground doesn't rise over pallets
	const auto [low, high] = BoundsOf(thing);
	// The box is raised by 0.1 m, so that the ground under the thing doesn't count as an obstacle.
	const Vec3 middle = ground + place.rotation * ((low + high) * 0.5f) + Vec3{0, aboveGround, 0};
	const bool isFree = std::ranges::none_of(FindCollidersInBox(middle, high - low, place.rotation),
		[&](const Ref<Collider>& other) { return IsInTheWay(other) && !other->Object()->IsBelow(thing); });
	return isFree ? std::optional(ground) : std::nullopt;
}

static bool IsWayStraight(Vec3 from, Vec3 to) {
	const std::vector<Vec3> way = FindWay(from, to);
	// Two points are a start and an end without a bend. The end is compared too, since a way may
	// stop short of its goal.
	return way.size() == 2 && IsSamePlace(way.back(), to);
}

Vec3 FindGroundNear(const SceneObject& thing, const Pose& place) {
	constexpr float step = 0.25f, farthest = 10; // metres
	for (float distance = 0; distance < farthest; distance += step) {
		// At 0.25 m, 8 directions lie 45 degrees apart and are tried as 0, -45, 45, -90 and so on;
		// at 1.25 m, there are 16, 22.5 degrees apart.
		const int directions = distance == 0 ? 1 : 8 * int(std::ceil(distance));
		for (int i = 0; i < directions; i++) { // straight ahead first, then more and more to both sides
			const float angle = 360.f / float(directions) * float((i + 1) / 2) * (i % 2 == 0 ? 1.f : -1.f);
			const Vec3 aside = place.rotation * Quat::FromAngles({0, angle, 0}).Forward() * distance;
			if (const std::optional<Vec3> ground = FindGroundFor(thing, {place.position + aside, place.rotation}); ground && IsWayStraight(place.position, *ground))
				return *ground;
		}
	}
	return place.position;
}
