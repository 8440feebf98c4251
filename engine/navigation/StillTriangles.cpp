/*
 * Turns colliders into triangles in world space. For each collider that passes the filters,
 * GatherStillTriangles gets a Shape from ShapeOf, moves its points into the world and appends it
 * to the caller's lists if its bounds reach the box. ShapeOf builds boxes, balls and capsules
 * itself and takes meshes from their model. It needs the scale before the points are scaled,
 * because the number of inner floors and the winding depend on it.
 */
#include "engine/navigation/StillTriangles.h"

#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "engine/render/ModelTriangles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

// The shape of a collider, around the collider's centre and before scaling.
struct Shape {
	std::vector<Vec3> points;
	// Indexes into points, three to a triangle. Their order decides which side is the front.
	std::vector<int> corners;

	// Splits the quad along the line from a to c. Both triangles keep the turning direction of a,
	// b, c, d, so callers only have to order the four corners.
	void AddQuad(int a, int b, int c, int d) { corners.insert(corners.end(), {a, b, c, a, c, d}); }
};

void AddBox(Shape& shape, Vec3 half) {
	// The bits of i choose the sides: 1 for x, 2 for y, 4 for z. Point 5 (1 + 4) lies at +x, -y,
	// +z. The quads below rely on this numbering.
	for (int i = 0; i < 8; i++)
		shape.points.push_back({i & 1 ? half.x : -half.x, i & 2 ? half.y : -half.y, i & 4 ? half.z : -half.z});
	shape.AddQuad(0, 1, 5, 4);
	shape.AddQuad(2, 6, 7, 3);
	shape.AddQuad(0, 4, 6, 2);
	shape.AddQuad(1, 3, 7, 5);
	shape.AddQuad(0, 2, 3, 1);
	shape.AddQuad(4, 5, 7, 6);
}

// Fills a solid shape with floors, too close together to stand between them. Otherwise people could walk inside it.
void AddInnerFloors(Shape& shape, Vec3 half, Vec3 scale) {
	constexpr float between = 0.25f;   // metres between two floors: less than the height of the smallest animal
	constexpr float wholeScene = 1000; // square metres; a larger shape is the ground itself, inside of which nobody gets
	// Compares the area after scaling: half sides of 5 and 10 with a scale of 2 both ways give 4 *
	// 50 * 4 = 800, which is still filled.
	if (4 * half.x * half.z * std::abs(scale.x * scale.z) > wholeScene)
		return;
	const int count = int(2 * half.y * std::abs(scale.y) / between);
	// Dividing by count + 1 keeps the floors off the bottom and the top, and the gaps below the
	// limit: a height of 1 m gives 4 floors, 0.2 m apart. Anything lower than 0.25 m gets none.
	for (int i = 1; i <= count; i++) {
		const int first = int(shape.points.size());
		const float height = half.y * (2 * float(i) / float(count + 1) - 1);
		for (const Vec3 corner : {Vec3{-1, 0, -1}, Vec3{-1, 0, 1}, Vec3{1, 0, 1}, Vec3{1, 0, -1}})
			shape.points.push_back({corner.x * half.x, height, corner.z * half.z});
		shape.AddQuad(first, first + 1, first + 2, first + 3);
	}
}

// Adds an upright capsule; without a straight part between its ends it is a ball.
void AddCapsule(Shape& shape, float radius, float straightHalf) {
	constexpr int around = 12, ringsOfHalf = 3;
	constexpr int rings = ringsOfHalf * 2;
	for (int ring = 0; ring < rings; ring++) {
		const bool isUpper = ring >= ringsOfHalf;
		// The rings tilt by -60, -30, 0, 0, 30 and 60 degrees. The widest ring comes twice, once
		// for each end of the straight part; in a ball the two coincide, and the quads between
		// them have no area.
		const float tilt = std::numbers::pi_v<float> / 2 * float(isUpper ? ring - ringsOfHalf : ring - ringsOfHalf + 1) / ringsOfHalf;
		for (int i = 0; i < around; i++) {
			const float turn = 2 * std::numbers::pi_v<float> * float(i) / around;
			shape.points.push_back({radius * std::cos(tilt) * std::cos(turn), radius * std::sin(tilt) + (isUpper ? straightHalf : -straightHalf), radius * std::cos(tilt) * std::sin(turn)});
		}
	}
	const int bottom = int(shape.points.size()), top = bottom + 1;
	shape.points.push_back({0, -radius - straightHalf, 0});
	shape.points.push_back({0, radius + straightHalf, 0});
	for (int i = 0; i < around; i++) {
		const int next = (i + 1) % around;
		for (int ring = 0; ring + 1 < rings; ring++)
			shape.AddQuad(ring * around + i, (ring + 1) * around + i, (ring + 1) * around + next, ring * around + next);
		shape.corners.insert(shape.corners.end(), {bottom, i, next});
		// Names next before i, the reverse of the bottom, so that the top faces outwards too.
		shape.corners.insert(shape.corners.end(), {top, (rings - 1) * around + next, (rings - 1) * around + i});
	}
}

std::string ModelOf(const Ref<Collider>& collider) {
	const Ref<Model> shown = collider->Find<Model>();
	return shown ? shown->model.name : "";
}

Shape ShapeOf(const Ref<Collider>& collider, Vec3 scale) {
	// Slightly less than 1 / sqrt(3) = 0.577, so the corners of the inner floors stay below the
	// round surface.
	constexpr float insideOfBall = 0.57f; // half the side of the largest cube inside a ball, as a share of the ball's radius
	Shape shape;
	if (const Ref<BoxCollider> box = collider.As<BoxCollider>()) {
		Vec3 low = box->size * -0.5f, high = box->size * 0.5f;
		// A box without a size takes the bounds of the shown model. These needn't lie around the
		// origin, so the shape is built around zero and then moved by low + half, floors included.
		if (box->size == Vec3())
			ModelBounds(ModelOf(collider), low, high);
		const Vec3 half = (high - low) * 0.5f;
		AddBox(shape, half);
		AddInnerFloors(shape, half, scale);
		for (Vec3& point : shape.points)
			point += low + half;
	} else if (const Ref<SphereCollider> ball = collider.As<SphereCollider>()) {
		AddCapsule(shape, ball->radius, 0);
		AddInnerFloors(shape, Vec3::All(ball->radius * insideOfBall), scale);
	} else if (const Ref<CapsuleCollider> capsule = collider.As<CapsuleCollider>()) {
		// The height includes both round ends: 1.8 with a radius of 0.35 leaves 0.55. A height
		// below twice the radius gives 0, a ball.
		const float straightHalf = std::max(0.0f, capsule->height / 2 - capsule->radius), inside = capsule->radius * insideOfBall;
		AddCapsule(shape, capsule->radius, straightHalf);
		AddInnerFloors(shape, {inside, straightHalf + inside, inside}, scale);
	} else if (const Ref<MeshCollider> mesh = collider.As<MeshCollider>()) {
		ModelTriangles(mesh->model.IsEmpty() ? ModelOf(collider) : mesh->model.name, shape.points, shape.corners);
	}
	// An odd number of negative axes mirrors the shape; two of them only amount to a half turn,
	// and their product is positive.
	if (scale.x * scale.y * scale.z < 0) // mirrored: the front would look inwards
		for (std::size_t i = 0; i + 2 < shape.corners.size(); i += 3)
			std::swap(shape.corners[i + 1], shape.corners[i + 2]);
	return shape;
}

bool StandsStill(const Ref<Collider>& collider) {
	const Ref<SceneObject> object = collider->Object();
	if (object->FindAbove<NavAgent>() || object->FindAbove<NavObstacle>() || object->FindAbove<CharacterMotor>() || object->FindAbove<SimpleMotor>())
		return false;
	const Ref<RigidBody> body = object->FindAbove<RigidBody>();
	// A kinematic body isn't moved by forces, so its collider counts as still.
	return !body || body->isKinematic;
}

}

void GatherStillTriangles(Vec3 low, Vec3 high, int layers, std::vector<Vec3>& points, std::vector<int>& corners) {
	std::vector<Ref<Collider>> colliders = Scene()->FindAllBelow<Collider>();
	const std::vector<Ref<Collider>> surviving = SurvivingObjects()->FindAllBelow<Collider>();
	colliders.insert(colliders.end(), surviving.begin(), surviving.end());

	for (const Ref<Collider>& collider : colliders) {
		const Ref<SceneObject> object = collider->Object();
		// Each bit of layers stands for one layer: 5 lets layers 0 and 2 through, and -1 all of
		// them.
		if (!object->IsActiveInScene() || !collider->IsEnabled() || collider->isTrigger || !(layers >> object->layer & 1) || !StandsStill(collider))
			continue;

		const Pose pose = object->WorldPose();
		Shape shape = ShapeOf(collider, pose.scale);
		if (shape.points.empty())
			continue;
		Vec3 lowest = Vec3::All(INFINITY), highest = Vec3::All(-INFINITY);
		for (Vec3& point : shape.points) {
			point = pose.position + pose.rotation * (pose.scale * (collider->centre + point));
			lowest = {std::min(lowest.x, point.x), std::min(lowest.y, point.y), std::min(lowest.z, point.z)};
			highest = {std::max(highest.x, point.x), std::max(highest.y, point.y), std::max(highest.z, point.z)};
		}
		// Compares bounds only, and cuts nothing off: a shape that reaches in is added whole, with
		// the triangles that lie outside the box.
		if (highest.x < low.x || highest.y < low.y || highest.z < low.z || lowest.x > high.x || lowest.y > high.y || lowest.z > high.z)
			continue;

		// The lists may already hold other shapes, so the corners are shifted by the number of
		// points before this one.
		const int first = int(points.size());
		points.insert(points.end(), shape.points.begin(), shape.points.end());
		for (const int corner : shape.corners)
			corners.push_back(first + corner);
	}
}
