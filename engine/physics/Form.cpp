/*
 * Does the geometry under the physics: meets shapes with rays, finds nearest points on them and
 * measures gaps between them. The making functions store a few numbers and a matching Bullet
 * shape. Rays and nearest points on boxes, balls and capsules are worked out from the numbers,
 * while meshes and gaps go through Bullet. World positions are turned into the form's own space
 * with `place`, and results are turned back. Mesh forms hold plain pointers into the cache of
 * Triangles::Of, so its entries must outlive them.
 */
#include "engine/physics/Form.h"

#include "engine/core/World.h"
#include "engine/render/ModelTriangles.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

#include <algorithm>
#include <cmath>
#include <map>

// Half sizes, radii and mesh scales are kept at least this far from zero, since the ray functions
// divide by radius and scale.
static constexpr float thinnest = 0.001f;

// Loads a model at the first request and keeps it under content folder and name. Entries are never
// removed, so the returned pointers stay valid. A model that fails to load keeps an entry without
// a tree, so later calls return nullptr without trying again.
Triangles* Triangles::Of(const std::string& model) {
	static std::map<std::string, std::unique_ptr<Triangles>> known;
	std::unique_ptr<Triangles>& entry = known[World::Current().contentFolder + "/" + model];
	if (!entry) {
		entry = std::make_unique<Triangles>();
		Triangles& made = *entry;
		if (ModelTriangles(model, made.points, made.corners, &made.textureCoordinates) && made.corners.size() >= 3) {
			btIndexedMesh part;
			part.m_numTriangles = int(made.corners.size() / 3);
			// Bullet keeps these pointers instead of copying the data, so `points` and `corners`
			// must not grow or change once the mesh has been added.
			part.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(made.corners.data());
			part.m_triangleIndexStride = 3 * sizeof(int);
			part.m_numVertices = int(made.points.size());
			part.m_vertexBase = reinterpret_cast<const unsigned char*>(made.points.data());
			part.m_vertexStride = sizeof(Vec3);
			made.array.addIndexedMesh(part);
			made.tree = std::make_unique<btBvhTriangleMeshShape>(&made.array, true);
		}
	}
	return entry->tree ? entry.get() : nullptr;
}

// ---- making

Form Form::Box(Vec3 size) {
	Form form;
	form.kind = Kind::Box;
	form.half = {std::max(std::abs(size.x) / 2, thinnest), std::max(std::abs(size.y) / 2, thinnest), std::max(std::abs(size.z) / 2, thinnest)};
	form.shape = std::make_unique<btBoxShape>(form.half);
	return form;
}

Form Form::Ball(float radius) {
	Form form;
	form.radius = std::max(std::abs(radius), thinnest);
	form.shape = std::make_unique<btSphereShape>(form.radius);
	return form;
}

Form Form::Capsule(float radius, float height) {
	Form form;
	form.kind = Kind::Capsule;
	form.radius = std::max(std::abs(radius), thinnest);
	// The height includes both round ends. Radius 0.35 and height 1.75 give a half axis of 0.875 -
	// 0.35 = 0.525. A height below twice the radius gives a half axis of 0, which is a ball.
	form.half = {0, std::max(std::abs(height) / 2 - form.radius, 0.0f), 0};
	form.shape = std::make_unique<btCapsuleShape>(form.radius, form.half.y() * 2);
	return form;
}

Form Form::Mesh(Triangles& triangles, Vec3 scale) {
	// Keeps the sign of a scale, so that a mirrored mesh stays mirrored; only values closer to
	// zero than `thinnest` become positive.
	const auto atLeast = [](float value) { return std::abs(value) < thinnest ? thinnest : value; };
	Form form;
	form.kind = Kind::Mesh;
	form.triangles = &triangles;
	form.scale = {atLeast(scale.x), atLeast(scale.y), atLeast(scale.z)};
	form.shape = std::make_unique<btScaledBvhTriangleMeshShape>(triangles.tree.get(), form.scale);
	return form;
}

// ---- rays; the Meet functions take them in the form's own space

static bool MeetBall(const btVector3& centre, float radius, const btVector3& from, const btVector3& direction, float& distance) {
	const btVector3 way = centre - from;
	const float along = way.dot(direction);
	const float inside = radius * radius - (way.length2() - along * along);
	distance = inside < 0 ? -1 : along - std::sqrt(inside);
	return distance >= 0;
}

// Treats the box as three pairs of parallel planes. The ray is in the box from the last plane it
// enters to the first it leaves. From x = -3 towards +x with a half size of 1, it enters at 2 and
// leaves at 4, and the normal points to -x.
static bool MeetBox(const btVector3& half, const btVector3& from, const btVector3& direction, float& distance, btVector3& normal) {
	float enter = -BT_LARGE_FLOAT, leave = BT_LARGE_FLOAT;
	for (int axis = 0; axis < 3; axis++) {
		// A ray parallel to this pair of planes never crosses them: it either misses the box or
		// isn't limited by this axis. This also avoids a division by zero.
		if (std::abs(direction[axis]) < 1e-9f) {
			if (std::abs(from[axis]) > half[axis])
				return false;
			continue;
		}
		const float side = direction[axis] > 0 ? 1 : -1;
		const float near = (-side * half[axis] - from[axis]) / direction[axis];
		if (near > enter) {
			enter = near;
			normal = {0, 0, 0};
			normal[axis] = -side;
		}
		leave = std::min(leave, (side * half[axis] - from[axis]) / direction[axis]);
	}
	distance = enter;
	// A negative `enter` means that the ray starts inside the box or that the box lies behind it.
	return enter >= 0 && enter <= leave;
}

static bool MeetCapsule(float halfAxis, float radius, const btVector3& from, const btVector3& direction, float& distance, btVector3& normal) {
	// A start inside must be ruled out first. Otherwise a ray from the middle along the axis would
	// hit the ball at the end of the capsule from within.
	const btVector3 onAxis(0, std::clamp(from.y(), -halfAxis, halfAxis), 0);
	if ((from - onAxis).length2() < radius * radius)
		return false;
	distance = BT_LARGE_FLOAT;
	const auto consider = [&](float found, float axisHeight) {
		if (found >= 0 && found < distance) {
			distance = found;
			normal = (from + direction * found - btVector3(0, axisHeight, 0)) / radius;
		}
	};

	// Solves a quadratic equation for the endless cylinder around the axis, seen from above. When
	// `a` is nearly zero the ray runs along the axis, and only the end balls can be hit.
	const float a = direction.x() * direction.x() + direction.z() * direction.z();
	const float b = from.x() * direction.x() + from.z() * direction.z();
	const float root = b * b - a * (from.x() * from.x() + from.z() * from.z() - radius * radius);
	if (a > 1e-9f && root >= 0) {
		const float found = (-b - std::sqrt(root)) / a;
		const float height = from.y() + direction.y() * found;
		// Beyond the ends of the axis the cylinder isn't part of the capsule; the balls below
		// cover that region.
		if (std::abs(height) <= halfAxis)
			consider(found, height);
	}
	for (const float end : {-halfAxis, halfAxis}) {
		float found;
		if (MeetBall({0, end, 0}, radius, from, direction, found))
			consider(found, end);
	}
	return distance < BT_LARGE_FLOAT;
}

namespace {

struct MeshRay : btTriangleRaycastCallback {
	using btTriangleRaycastCallback::btTriangleRaycastCallback;
	int triangle = -1;
	btVector3 normal;
	// The returned fraction becomes the new end of the ray, so Bullet reports only nearer
	// triangles after this, and the last one reported is the nearest.
	btScalar reportHit(const btVector3& hitNormal, btScalar fraction, int, int index) override {
		triangle = index;
		normal = hitNormal;
		return fraction;
	}
};

}

// Returns the texture coordinate at a point of a triangle.
static Vec2 CoordinateAt(const Triangles& mesh, int triangle, Vec3 point) {
	const int* corners = &mesh.corners[std::size_t(triangle) * 3];
	if (mesh.textureCoordinates.size() != mesh.points.size())
		return {};
	const btVector3 a = ToBullet(mesh.points[std::size_t(corners[0])]);
	const btVector3 ab = ToBullet(mesh.points[std::size_t(corners[1])]) - a, ac = ToBullet(mesh.points[std::size_t(corners[2])]) - a;
	const btVector3 ap = ToBullet(point) - a, normal = ab.cross(ac);
	const float area = normal.length2();
	if (area <= 0)
		return {};
	// `b` and `c` are the weights of the second and third corner, and the first gets the rest.
	// Halfway between the first two corners they are 0.5 and 0, which gives the mean of those two
	// coordinates.
	const float b = ap.cross(ac).dot(normal) / area, c = ab.cross(ap).dot(normal) / area;
	const auto coordinate = [&](int corner) { return mesh.textureCoordinates[std::size_t(corners[corner])]; };
	return coordinate(0) * (1 - b - c) + coordinate(1) * b + coordinate(2) * c;
}

bool Form::FindRayTouch(const btTransform& place, const btVector3& worldFrom, const btVector3& worldDirection, float length, RayTouch& touch) const {
	// Multiplying by the basis from the right applies the inverse rotation. A direction is only
	// turned, not shifted.
	const btVector3 from = place.invXform(worldFrom), direction = worldDirection * place.getBasis();
	touch.textureCoordinate = {};
	bool isHit = false;
	switch (kind) {
	case Kind::Box:
		isHit = MeetBox(half, from, direction, touch.distance, touch.normal);
		break;
	case Kind::Ball:
		isHit = MeetBall({0, 0, 0}, radius, from, direction, touch.distance);
		touch.normal = (from + direction * touch.distance) / radius;
		break;
	case Kind::Capsule:
		isHit = MeetCapsule(half.y(), radius, from, direction, touch.distance, touch.normal);
		break;
	case Kind::Mesh: {
		// The tree holds the unscaled model, so the ray is scaled down instead. The hit fraction
		// stays the same: at scale 2, a hit after 6 of 10 metres is one after 3 of 5, both 0.6.
		const btVector3 meshFrom = from / scale, meshTo = (from + direction * length) / scale;
		MeshRay ray(meshFrom, meshTo);
		triangles->tree->performRaycast(&ray, meshFrom, meshTo);
		isHit = ray.triangle >= 0;
		if (isHit) {
			touch.distance = ray.m_hitFraction * length;
			// Normals are divided by the scale, not multiplied, to stay perpendicular to a surface
			// that is stretched unevenly.
			touch.normal = (ray.normal / scale).normalized();
			touch.textureCoordinate = CoordinateAt(*triangles, ray.triangle, FromBullet(meshFrom.lerp(meshTo, ray.m_hitFraction)));
		}
		break;
	}
	}
	touch.normal = place.getBasis() * touch.normal;
	return isHit && touch.distance <= length;
}

// ---- distances

static btVector3 ClosestOnTriangle(const btVector3& a, const btVector3& b, const btVector3& c, const btVector3& p) {
	const btVector3 ab = b - a, ac = c - a, ap = p - a;
	const float d1 = ab.dot(ap), d2 = ac.dot(ap);
	if (d1 <= 0 && d2 <= 0)
		return a;
	const btVector3 bp = p - b;
	const float d3 = ab.dot(bp), d4 = ac.dot(bp);
	if (d3 >= 0 && d4 <= d3)
		return b;
	const float vc = d1 * d4 - d3 * d2;
	if (vc <= 0 && d1 >= 0 && d3 <= 0)
		return a + ab * (d1 / (d1 - d3));
	const btVector3 cp = p - c;
	const float d5 = ab.dot(cp), d6 = ac.dot(cp);
	if (d6 >= 0 && d5 <= d6)
		return c;
	const float vb = d5 * d2 - d1 * d6;
	if (vb <= 0 && d2 >= 0 && d6 <= 0)
		return a + ac * (d2 / (d2 - d6));
	const float va = d3 * d6 - d5 * d4;
	if (va <= 0 && d4 - d3 >= 0 && d5 - d6 >= 0)
		return b + (c - b) * ((d4 - d3) / ((d4 - d3) + (d5 - d6)));
	const float sum = va + vb + vc;
	// A triangle without area can have a sum of zero; its first corner then avoids the division.
	return sum <= 0 ? a : a + ab * (vb / sum) + ac * (vc / sum);
}

btVector3 Form::ClosestPoint(const btTransform& place, const btVector3& point, float reach) const {
	const btVector3 local = place.invXform(point);
	btVector3 closest = local;
	if (kind == Kind::Mesh) {
		struct Visit : btTriangleCallback {
			const btVector3& from;
			btVector3 closest{BT_LARGE_FLOAT, 0, 0};
			float nearest = BT_LARGE_FLOAT;
			explicit Visit(const btVector3& from) : from(from) {}
			void processTriangle(btVector3* corners, int, int) override {
				const btVector3 found = ClosestOnTriangle(corners[0], corners[1], corners[2], from);
				if (found.distance2(from) < nearest) {
					nearest = found.distance2(from);
					closest = found;
				}
			}
		} visit(local);
		const btVector3 around(reach, reach, reach);
		// Visits triangles, already scaled, whose bounds meet a cube around the point. A smaller
		// reach therefore saves work on large meshes.
		static_cast<const btScaledBvhTriangleMeshShape&>(*shape).processAllTriangles(&visit, local - around, local + around);
		return visit.nearest < BT_LARGE_FLOAT ? place * visit.closest : visit.closest;
	}
	// Clamping gives the nearest point of the core: the box itself, the capsule's axis, or the
	// centre of a ball, whose `half` is zero. The radius is added afterwards. For a capsule of
	// radius 0.35, the local point (1, 0, 0) clamps to the centre and gives (0.35, 0, 0).
	closest.setMin(half);
	closest.setMax(-half);
	const btVector3 away = local - closest;
	if (away.length2() <= radius * radius)
		return point;
	return place * (radius > 0 ? closest + away.normalized() * radius : closest);
}

// Calls `work` with the convex shapes that make up the form near a region. Of a large box, this is only the
// part around the region, since distances between things of very different size lose their precision.
template<class Work>
void Form::ForEachPiece(const btTransform& place, const btVector3& low, const btVector3& high, Work work) const {
	if (kind != Kind::Box && kind != Kind::Mesh) {
		work(static_cast<const btConvexShape&>(*shape), place);
		return;
	}
	btVector3 localLow, localHigh;
	btTransformAabb(low, high, 0, place.inverse(), localLow, localHigh);
	if (kind == Kind::Mesh) {
		struct Visit : btTriangleCallback {
			const btVector3& scale;
			const btTransform& place;
			Work& work;
			Visit(const btVector3& scale, const btTransform& place, Work& work) : scale(scale), place(place), work(work) {}
			void processTriangle(btVector3* corners, int, int) override {
				btTriangleShape triangle(corners[0], corners[1], corners[2]);
				// Bullet adds a shape's margin to its size when it measures distances, so the
				// default would thicken the triangle.
				triangle.setMargin(0);
				work(triangle, place);
			}
		} visit(scale, place, work);
		static_cast<const btScaledBvhTriangleMeshShape&>(*shape).processAllTriangles(&visit, localLow, localHigh);
		return;
	}
	constexpr float large = 4, around = 2;
	if (half[half.maxAxis()] <= large) {
		work(static_cast<const btConvexShape&>(*shape), place);
		return;
	}
	// Cuts the box to the region and 2 metres around it, so that the cut faces stay away from the
	// other shape. If a floor reaches from -50 to 50 in x and the region from 10 to 11, the piece
	// reaches from 8 to 13.
	btVector3 from = -half, to = half;
	from.setMax(localLow - btVector3(around, around, around));
	to.setMin(localHigh + btVector3(around, around, around));
	if (from.x() < to.x() && from.y() < to.y() && from.z() < to.z())
		work(btBoxShape((to - from) / 2), btTransform(place.getBasis(), place * ((from + to) / 2)));
}

Gap Form::GapTo(const btTransform& place, const Form& other, const btTransform& otherPlace, float reach) const {
	Gap smallest;
	if (kind == Kind::Mesh) {
		if (other.kind == Kind::Mesh)
			return smallest; // two meshes never move against each other
		// Measures with the mesh as the second shape, then swaps the roles back: the point moves
		// across the gap onto the other shape, and the normal turns round.
		smallest = other.GapTo(otherPlace, *this, place, reach);
		smallest.point += smallest.normal * smallest.distance;
		smallest.normal = -smallest.normal;
		return smallest;
	}
	btVector3 low, high, otherLow, otherHigh;
	shape->getAabb(place, low, high);
	other.shape->getAabb(otherPlace, otherLow, otherHigh);
	const btVector3 margin(reach, reach, reach);
	low -= margin;
	high += margin;
	// Bounds further apart than the reach leave the distance endless, without the costly
	// measurement.
	if (!TestAabbAgainstAabb2(low, high, otherLow, otherHigh))
		return smallest;

	// Lets the detector return a negative distance for shapes that overlap.
	btGjkEpaPenetrationDepthSolver depthSolver;
	const auto measure = [&](const btConvexShape& mine, const btTransform& minePlace, const btConvexShape& piece, const btTransform& piecePlace) {
		btVoronoiSimplexSolver simplex;
		btGjkPairDetector detector(&mine, &piece, &simplex, &depthSolver);
		btGjkPairDetector::ClosestPointInput input;
		input.m_transformA = minePlace;
		input.m_transformB = piecePlace;
		btPointCollector found;
		detector.getClosestPoints(input, found, nullptr);
		if (found.m_hasResult && found.m_distance < smallest.distance)
			smallest = {found.m_distance, found.m_normalOnBInWorld, found.m_pointInWorld};
	};
	// Pairs the pieces of both shapes near each other's bounds and keeps the smallest gap, the
	// deepest one if they overlap.
	ForEachPiece(place, otherLow - margin, otherHigh + margin, [&](const btConvexShape& mine, const btTransform& minePlace) {
		other.ForEachPiece(otherPlace, low, high, [&](const btConvexShape& piece, const btTransform& piecePlace) { measure(mine, minePlace, piece, piecePlace); });
	});
	return smallest;
}
