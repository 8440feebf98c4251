#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Pose.h"

#include <btBulletCollisionCommon.h>
#include <memory>
#include <string>
#include <vector>

// The geometry behind the physics. It includes the physics library, so only files of engine/physics may include it.

inline btVector3 ToBullet(Vec3 v) { return {v.x, v.y, v.z}; }
inline Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline btQuaternion ToBullet(Quat q) { return {q.x, q.y, q.z, q.w}; }
inline Quat FromBullet(const btQuaternion& q) { return {q.x(), q.y(), q.z(), q.w()}; }

// The triangles of a model, shared by all colliders that use them.
struct Triangles {
	std::vector<Vec3> points;
	std::vector<int> corners;
	std::vector<Vec2> textureCoordinates;
	btTriangleIndexVertexArray array;
	std::unique_ptr<btBvhTriangleMeshShape> tree;

	static Triangles* Of(const std::string& model); // nullptr when there is no such model, or it is empty
};

struct RayTouch {
	float distance;
	btVector3 normal;
	Vec2 textureCoordinate;
};

// How far apart two things are.
struct Gap {
	float distance = BT_LARGE_FLOAT; // below zero: how deep they lie in each other
	btVector3 normal;                // from the second to the first
	btVector3 point;                 // on the second
};

// The shape of a collider in its final size, around the collider's centre.
class Form {
public:
	static Form Box(Vec3 size);
	static Form Ball(float radius);
	static Form Capsule(float radius, float height);
	static Form Mesh(Triangles& triangles, Vec3 scale);

	btCollisionShape& BulletShape() const { return *shape; }

	// Finds where a ray meets the shape. A ray that starts inside a box, ball or capsule doesn't hit it; a mesh is hit from both sides.
	bool FindRayTouch(const btTransform& place, const btVector3& from, const btVector3& direction, float length, RayTouch& touch) const;
	// Returns the point of the shape that is nearest to `point`; inside the shape, `point` itself. Of a mesh, only triangles within the reach
	// count; without any, a point far away.
	btVector3 ClosestPoint(const btTransform& place, const btVector3& point, float reach = 1e4f) const;
	// Returns the gap to another shape. Its distance is endless between two meshes, and may be endless beyond the reach.
	Gap GapTo(const btTransform& place, const Form& other, const btTransform& otherPlace, float reach) const;

private:
	enum class Kind { Box, Ball, Capsule, Mesh };
	template<class Work> void ForEachPiece(const btTransform& place, const btVector3& low, const btVector3& high, Work work) const;

	Kind kind = Kind::Ball;
	btVector3 half{0, 0, 0}; // a box's half size; a capsule's half axis lies in y
	float radius = 0;
	Triangles* triangles = nullptr;
	btVector3 scale{1, 1, 1};
	std::unique_ptr<btCollisionShape> shape;
};
