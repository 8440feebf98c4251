/*
 * Checks rays, searches for colliders and closest points against boxes, spheres and capsules whose
 * faces can be worked out by hand. The tests build a few objects, ask at once and compare names,
 * points and distances within 0.001. Moves, scales and switching a collider off must show in the
 * very next ray, while a changed collider field is given a frame first.
 */
#include "tests/physics/PhysicsTest.h"

#include <cmath>

class RayTest : public PhysicsTest {
protected:
	// A ray that hit nothing gives an empty name, so a miss can be compared like a hit.
	static std::string NameOf(const RayHit& hit) { return hit ? hit.object->name : ""; }
	static void ExpectNear(Vec3 seen, Vec3 expected) { EXPECT_LT(Distance(seen, expected), 0.001f) << seen.x << " " << seen.y << " " << seen.z; }
};

TEST_F(RayTest, HitsTheFirstThingOnItsLayers) {
	const Ref<SceneObject> zone = MakeBox("Zone", {0, 0, 2}, {1, 1, 1});
	zone->Find<Collider>()->isTrigger = true;
	zone->layer = 3;
	// One thick and centred at z = 5, so its front is at 4.5.
	MakeBox("Wall", {0, 0, 5}, {4, 4, 1});
	MakeBox("Around", {0, 0, 0}, {1, 1, 1});

	// The direction is 10 long, yet the distance must come out as 1.5: lengths are in world units,
	// not in multiples of the direction.
	const RayHit hit = CastRay({0, 0, 0}, {0, 0, 10}, 100); // the ray starts inside a box, which it doesn't hit
	EXPECT_EQ(NameOf(hit), "Zone");
	ExpectNear(hit.point, {0, 0, 1.5f});
	ExpectNear(hit.normal, {0, 0, -1});
	EXPECT_NEAR(hit.distance, 1.5f, 0.001f);

	EXPECT_EQ(NameOf(CastRay({}, {0, 0, 1}, 100, allLayers, Triggers::Ignore)), "Wall");
	EXPECT_EQ(NameOf(CastRay({}, {0, 0, 1}, 100, ~LayerBit(3))), "Wall");
	// With the zone's layer masked out, a reach of 4.4 ends just before the wall's front at 4.5.
	EXPECT_EQ(NameOf(CastRay({}, {0, 0, 1}, 4.4f, ~LayerBit(3))), "");
	EXPECT_EQ(NameOf(CastRay({}, {1, 0, 0}, 100)), "");

	// Hits are expected in order of distance, and the box around the start is left out here too.
	const std::vector<RayHit> all = CastRayThrough({}, {0, 0, 1}, 100);
	ASSERT_EQ(all.size(), 2u);
	EXPECT_EQ(NameOf(all[0]), "Zone");
	EXPECT_EQ(NameOf(all[1]), "Wall");
}

TEST_F(RayTest, SeesWhatChangedInTheSameFrame) {
	const Ref<SceneObject> parent = NewObject("Cart");
	const Ref<SceneObject> crate = MakeBox("Crate", {0, 0, 5}, {1, 1, 1});
	crate->PutUnder(parent);
	const auto distance = [] { return CastRay({}, {0, 0, 1}, 100).distance; };
	EXPECT_NEAR(distance(), 4.5f, 0.001f);
	// The crate moves along with its parent from 5 to 7, and its front from 4.5 to 6.5.
	parent->SetPosition({0, 0, 2});
	EXPECT_NEAR(distance(), 6.5f, 0.001f);
	// Scaled by 3, the crate is 1.5 deep on each side of its centre: 7 - 1.5 = 5.5.
	crate->SetLocalScale({1, 1, 3});
	EXPECT_NEAR(distance(), 5.5f, 0.001f);
	// Size and scale multiply: 2 * 3 = 6 deep, so the front is at 7 - 3 = 4.
	crate->Find<BoxCollider>()->size = {1, 1, 2};
	world.Frame(0); // fields take effect by the next frame, also while time stands still
	EXPECT_NEAR(distance(), 4, 0.001f);
	// The centre is scaled as well: 1 * 3 moves the box from 7 to 10, and its front to 7.
	crate->Find<BoxCollider>()->centre = {0, 0, 1};
	world.Frame(0);
	EXPECT_NEAR(distance(), 7, 0.001f);
	crate->Find<BoxCollider>()->Disable();
	// A miss leaves the distance at 0.
	EXPECT_EQ(distance(), 0);
	crate->Find<BoxCollider>()->Enable();
	// Half a turn of the parent carries the crate behind the ray's start.
	parent->SetRotation(Quat::FromAngles({0, 180, 0}));
	EXPECT_EQ(distance(), 0);
}

TEST_F(RayTest, HitsEveryForm) {
	const Ref<SceneObject> ball = NewObject("Ball");
	ball->SetPosition({0, 0, 5});
	// The scale doubles the sphere's default radius of 0.5, so its surface is 1 away from its
	// centre.
	ball->SetLocalScale(Vec3::All(2));
	ball->Add<SphereCollider>();
	const Ref<SceneObject> post = NewObject("Post");
	post->SetPosition({10, 0, 5});
	post->Add<CapsuleCollider>();

	// The last ray meets the capsule's upper ball, whose centre is at y = 0.5, 0.3 off its axis:
	// the height there is 0.5 + 0.4 = 0.9, and the normal is (0.3, 0.4) / 0.5.
	const struct { Vec3 from, direction, point, normal; } rays[] = {
		{{0, 0, 0}, {0, 0, 1}, {0, 0, 4}, {0, 0, -1}},
		{{0, 9, 5}, {0, -1, 0}, {0, 1, 5}, {0, 1, 0}},
		{{10, 0.4f, 0}, {0, 0, 1}, {10, 0.4f, 4.5f}, {0, 0, -1}}, // the capsule's straight part
		{{10, 9, 5}, {0, -1, 0}, {10, 1, 5}, {0, 1, 0}},          // the capsule's upper end
		{{10.3f, 9, 5}, {0, -1, 0}, {10.3f, 0.9f, 5}, {0.6f, 0.8f, 0}},
	};
	for (const auto& ray : rays) {
		const RayHit hit = CastRay(ray.from, ray.direction, 100);
		ASSERT_TRUE(hit);
		ExpectNear(hit.point, ray.point);
		ExpectNear(hit.normal, ray.normal);
	}
	// 0.45 to the side and 0.45 above the upper ball's centre is about 0.64 away, more than the
	// radius of 0.5. A box around the capsule would have been hit.
	EXPECT_FALSE(CastRay({10.45f, 0.95f, 0}, {0, 0, 1}, 100)); // past the capsule's round end
}

TEST_F(RayTest, FindsTheNearestFirst) {
	MakeBox("Far", {0, 0, 3}, {1, 1, 1});
	MakeBox("Near", {1, 0, 0}, {1, 1, 1});
	MakeBox("Out of reach", {0, 0, -4}, {1, 1, 1});
	MakeBox("Around, off centre", {0.2f, 0, 0}, {1, 1, 1});
	// Both boxes around the point are at distance 0, so the nearer centre decides. It is made
	// last, so that the order of making can't pass for the right one.
	MakeBox("Around", {0, 0, 0}, {1, 1, 1});
	std::vector<std::string> names;
	for (const Ref<Collider>& collider : FindColliders({}, 3))
		names.push_back(collider->Object()->name);
	EXPECT_EQ(names, (std::vector<std::string>{"Around", "Around, off centre", "Near", "Far"}));
	// The long side lies along z and reaches the box that begins at z = -3.5. Turned by 90 degrees
	// it lies along x and misses it.
	EXPECT_EQ(FindCollidersInBox({0, 0, -3}, {0.2f, 0.2f, 1.2f}, {}).size(), 1u);
	EXPECT_EQ(FindCollidersInBox({0, 0, -3}, {0.2f, 0.2f, 1.2f}, Quat::FromAngles({0, 90, 0})).size(), 0u);
}

TEST_F(RayTest, KnowsTheClosestPoint) {
	const Ref<SceneObject> pen = MakeBox("Pen", {10, 0, 0}, {2, 2, 2});
	pen->SetRotation(Quat::FromAngles({0, 45, 0}));
	const Ref<Collider> collider = pen->Find<Collider>();
	EXPECT_EQ(collider->ClosestPoint({10.3f, 0.2f, 0.1f}), (Vec3{10.3f, 0.2f, 0.1f})); // for a point inside, returns that point
	// Turned by 45 degrees, the box points an upright edge at the origin, half a diagonal or about
	// 1.41 from its centre.
	ExpectNear(collider->ClosestPoint({0, 0.5f, 0}), {10 - std::sqrt(2.0f), 0.5f, 0});
	ExpectNear(collider->WorldBounds().Size(), {2 * std::sqrt(2.0f), 2, 2 * std::sqrt(2.0f)});
}
