/*
 * Finds a random walkable point in a pen by trying points from its bounding box; after maxAttempts
 * misses it returns false and a zero point.
 */
#include "game/developer/NavMeshUtils.h"

#include "engine/core/Random.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"

bool NavMeshUtils::TryGetRandomPointInPen(Ref<Collider> pen, Vec3& point, int maxAttempts, float navMeshSampleRadius, const std::string& kind) {
	point = {};
	if (!pen)
		return false;
	const Collider::Bounds bounds = pen->WorldBounds();
	for (int i = 0; i < maxAttempts; i++) {
		const Vec3 wish{RandomFloat(bounds.low.x, bounds.high.x), bounds.Centre().y, RandomFloat(bounds.low.z, bounds.high.z)};
		Vec3 found;
		// The box can be larger than the pen, and the mesh point can lie beside the wish, so both
		// are tested.
		if (IsInsideCollider(wish, *pen) && FindNavPoint(wish, navMeshSampleRadius, found, kind) && IsInsideCollider(found, *pen)) {
			point = found;
			return true;
		}
	}
	return false;
}

bool NavMeshUtils::IsInsideCollider(Vec3 point, const Collider& collider) {
	constexpr float touch = 1e-5f;
	// A point inside is its own closest point, at distance 0; one that lies 0.2 outside fails.
	return Distance(point, collider.ClosestPoint(point)) < touch;
}
