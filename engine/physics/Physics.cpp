/*
 * Answers questions about the current space: which colliders a ray meets and which ones touch a
 * ball or a box. Queries refresh the space first, let it name the candidates near the line or
 * region, then filter these and test their exact form. Results are put in a fixed order by
 * distance, with ties settled further, so that they don't depend on the order of visits. Without a
 * current space, queries find nothing and settings have no effect.
 */
#include "engine/physics/Physics.h"

#include "engine/physics/Space.h"

#include <algorithm>

// The layer's bit is shifted down to the lowest place; `& 31` keeps the shift within the 32 bits
// of the mask. A mask of -1 has all bits set and lets every layer through.
static bool IsAskedFor(const Solid& solid, int layers, Triggers triggers = Triggers::Hit) {
	return layers >> (solid.object->layer & 31) & 1 && (triggers == Triggers::Hit || !solid.collider->isTrigger);
}

static RayHit HitOf(const Solid& solid, const RayTouch& touch, Vec3 point) {
	return {solid.collider, solid.object, point, FromBullet(touch.normal), touch.distance, touch.textureCoordinate};
}

// `length` is a reference, read anew for each candidate, so `work` can shorten the ray while the
// search runs. The direction may have any length but zero.
template<class Work>
static void ForEachHit(Vec3 from, Vec3 direction, const float& length, int layers, Triggers triggers, Work work) {
	const btVector3 start = ToBullet(from), way = ToBullet(direction.Normalized());
	if (!Space::current || way.isZero() || !(length > 0))
		return;
	Space::current->Refresh();
	Space::current->ForEachOnLine(start, start + way * length, [&](const Solid& solid) {
		RayTouch touch;
		if (IsAskedFor(solid, layers, triggers) && solid.form.FindRayTouch(solid.place, start, way, length, touch))
			work(solid, touch, FromBullet(start + way * touch.distance));
	});
}

RayHit CastRay(Vec3 from, Vec3 direction, float length, int layers, Triggers triggers) {
	RayHit first;
	int number = 0;
	float reach = length; // shorter with each hit
	ForEachHit(from, direction, reach, layers, triggers, [&](const Solid& solid, const RayTouch& touch, Vec3 point) {
		// At equal distance the collider with the lower number wins. `number` is 0 until the first
		// hit. After a hit at 3 metres `reach` is 3, so later hits can only be nearer or equal.
		if (number && touch.distance == first.distance && solid.number > number)
			return;
		first = HitOf(solid, touch, point);
		number = solid.number;
		reach = touch.distance;
	});
	return first;
}

std::vector<RayHit> CastRayThrough(Vec3 from, Vec3 direction, float length, int layers, Triggers triggers) {
	std::vector<std::pair<int, RayHit>> hits;
	ForEachHit(from, direction, length, layers, triggers, [&](const Solid& solid, const RayTouch& touch, Vec3 point) {
		hits.emplace_back(solid.number, HitOf(solid, touch, point));
	});
	std::sort(hits.begin(), hits.end(), [](const auto& a, const auto& b) { return std::pair(a.second.distance, a.first) < std::pair(b.second.distance, b.first); });
	std::vector<RayHit> inOrder;
	for (const auto& [number, hit] : hits)
		inOrder.push_back(hit);
	return inOrder;
}

RayHit CastRayAt(Ref<Collider> collider, Vec3 from, Vec3 direction, float length) {
	const btVector3 start = ToBullet(from), way = ToBullet(direction.Normalized());
	// Layers aren't asked about here, and a trigger is hit like a solid collider.
	if (!Space::current || !collider || way.isZero())
		return {};
	Space::current->Refresh();
	const Solid* const solid = Space::SolidOf(*collider);
	RayTouch touch;
	if (!solid || !solid->form.FindRayTouch(solid->place, start, way, length, touch))
		return {};
	return HitOf(*solid, touch, FromBullet(start + way * touch.distance));
}

// Returns the colliders that touch the form, the nearest to its centre first. Colliders around the centre are sorted by the distance of
// their own middle.
static std::vector<Ref<Collider>> FindTouching(const Form& form, const btTransform& place, int layers, float radius = 0, Wanted isWanted = nullptr) { // radius: only for a ball
	struct Found {
		float distance, fromMiddle;
		int number;
		Collider* collider;
		// Compares the members in the order of their declaration, so distance comes first, then
		// the distance of the middle, then the number.
		auto operator<=>(const Found&) const = default;
	};
	std::vector<Found> found;
	if (Space::current) {
		Space::current->Refresh();
		btVector3 low, high;
		form.BulletShape().getAabb(place, low, high);
		const btVector3& centre = place.getOrigin();
		// Half the diagonal of the bounds, which no point of the form exceeds from its centre.
		// Nearest points further away can't belong to a touching collider.
		const float reach = (high - low).length() / 2;
		Space::current->ForEachNear(low, high, [&](const Solid& solid) {
			if (!IsAskedFor(solid, layers) || (isWanted && !isWanted(solid.collider)))
				return;
			const float distance = solid.form.ClosestPoint(solid.place, centre, reach).distance(centre);
			// For a ball, the distance to the nearest point settles it. Other forms need the real
			// gap too, since their corners reach further than their sides.
			if (radius > 0 ? distance <= radius : distance <= reach && form.GapTo(place, solid.form, solid.place, 0).distance <= 0)
				found.push_back({distance, solid.place.getOrigin().distance(centre), solid.number, solid.collider});
		});
	}
	std::sort(found.begin(), found.end());
	std::vector<Ref<Collider>> inOrder;
	for (const Found& one : found)
		inOrder.push_back(one.collider);
	return inOrder;
}

std::vector<Ref<Collider>> FindColliders(Vec3 centre, float radius, int layers, Wanted isWanted) {
	return FindTouching(Form::Ball(radius), btTransform(btQuaternion::getIdentity(), ToBullet(centre)), layers, radius, isWanted);
}

std::vector<Ref<Collider>> FindCollidersInBox(Vec3 centre, Vec3 size, Quat rotation, int layers) {
	return FindTouching(Form::Box(size), btTransform(ToBullet(rotation), ToBullet(centre)), layers);
}

void IgnoreCollisions(Ref<SceneObject> a, Ref<SceneObject> b, bool ignore) {
	if (Space::current && a && b)
		Space::current->IgnoreCollisions(a, b, ignore);
}

void SetLayersCollide(int layerA, int layerB, bool collide) {
	if (Space::current)
		Space::current->SetLayersCollide(layerA, layerB, collide);
}
