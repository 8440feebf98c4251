/*
 * Drops, pushes, throws and rearranges rigid bodies in a small world and compares the outcome with
 * numbers that follow from simple mechanics. A typical case places boxes, lets simulated time pass
 * by steps, seconds or frames, and then reads position, velocity or sleep. Physics advances in
 * steps of fixed length, so cases that call for frames of another length also check what is shown
 * between two steps. Changes made from code between steps must be noticed by the bodies, even by
 * sleeping ones. The last case builds its own world twice and compares both runs.
 */
#include "tests/physics/PhysicsTest.h"

#include <cmath>

class BodyTest : public PhysicsTest {};

TEST_F(BodyTest, FallsRestsAndSleeps) {
	MakeFloor();
	const Ref<RigidBody> crate = MakeCrate({0, 3, 0});
	RunSeconds(0.5);
	// Free fall for 0.5 s covers 9.81 * 0.5² / 2 = 1.23 m, so the crate should be near 1.77. The
	// tolerance leaves room for the error of moving in steps.
	EXPECT_NEAR(crate->Object()->Position().y, 3 - 9.81f / 8, 0.2f);
	RunSeconds(4);
	EXPECT_NEAR(crate->Object()->Position().y, 0.25f, 0.01f);
	EXPECT_TRUE(crate->IsAsleep());
	const Vec3 place = crate->Object()->Position();
	RunSeconds(1);
	// The comparison is exact on purpose: a sleeping body may not creep at all.
	EXPECT_EQ(crate->Object()->Position(), place);
}

TEST_F(BodyTest, APushedCrateGoesAsFastAsItIsPushedAtAnyFrameRate) {
	constexpr float speed = 4;
	// The cart is moved once a frame, but a frame of 0.1 s holds several steps. Its 0.4 m must be
	// spread over them: taken within one step of 0.02 s, they would hit the crate at 20 m/s
	// instead of 4.
	for (const float frame : {fixedStepTime, 0.03f, 0.1f}) {
		const Ref<SceneObject> floor = MakeFloor();
		const Ref<RigidBody> crate = MakeCrate({0, 0.25f, 1});
		const Ref<SceneObject> cart = MakeBox("Cart", {0, 0.5f, 0}, Vec3::All(0.8f));
		cart->Add<RigidBody>()->isKinematic = true;
		RunSteps(1);
		float fastest = 0;
		for (float way = 0; way < 2; way += speed * frame) {
			cart->SetPosition({0, 0.5f, way});
			RunFrames(1, frame);
			fastest = std::max(fastest, crate->Velocity().z);
		}
		EXPECT_GT(fastest, speed * 0.5f) << frame;
		EXPECT_LT(fastest, speed * 1.5f) << frame;
		// Each round builds its own floor, crate and cart at the same places, so the old ones have
		// to go first.
		for (const Ref<SceneObject>& thing : {floor, crate->Object(), cart})
			Destroy(thing);
	}
}

TEST_F(BodyTest, IsThrownFromTheHand) {
	MakeFloor();
	const Ref<SceneObject> hand = NewObject("Hand");
	hand->SetPosition({0, 1.5f, 0});
	const Ref<RigidBody> crate = MakeCrate({0, 0.5f, 0});
	RunSeconds(1);
	// To be carried, the crate stops obeying forces, stops colliding and becomes a child of the
	// hand. From then on it must follow the hand exactly, which the comparison below checks
	// without tolerance.
	crate->isKinematic = true;
	crate->Find<Collider>()->Disable();
	crate->Object()->PutUnder(hand);
	crate->Object()->SetLocalPosition({});
	hand->SetPosition({0, 1.6f, 0});
	RunSeconds(0.5);
	EXPECT_EQ(crate->Object()->Position(), (Vec3{0, 1.6f, 0}));

	crate->Object()->PutUnder(none);
	crate->Find<Collider>()->Enable();
	crate->isKinematic = false;
	crate->AddForce({0, 0, 200}); // for one step of 0.02 s
	RunSteps(2);
	// 200 N for 0.02 s give 4 Ns, which is 4 m/s for a crate of 1 kg. A force that stayed on for
	// the second step as well would give 8.
	EXPECT_NEAR(crate->Velocity().z, 4, 0.01f);
	RunSeconds(3);
	// From a height of 1.6 the crate falls 1.35 m before it lands, which takes about 0.52 s. At 4
	// m/s it flies some 2.1 m in that time.
	EXPECT_GT(crate->Object()->Position().z, 1.5f);
	EXPECT_NEAR(crate->Object()->Position().y, 0.25f, 0.02f);
}

TEST_F(BodyTest, ForcesAndVelocitiesWorkAtOnce) {
	const Ref<RigidBody> crate = MakeCrate({0, 0, 0});
	crate->hasGravity = false;
	crate->mass = 4;
	crate->AddImpulse({8, 0, 0});
	// An impulse of 8 on a mass of 4 gives 2 m/s, and it can be read before any step has run.
	EXPECT_NEAR(crate->Velocity().x, 2, 0.001f);
	crate->isKinematic = true;
	crate->SetVelocity({5, 0, 0}); // does nothing
	RunSteps(10);
	// Neither the 2 m/s from the impulse nor the 5 m/s set above may move a kinematic body. At 5
	// m/s it would be 1 m away after ten steps.
	EXPECT_EQ(crate->Object()->Position(), Vec3());
	crate->isKinematic = false;
	crate->SetVelocity({5, 0, 0});
	crate->damping = 2;
	RunSeconds(1);
	// Damping is a rate per second: after 1 s at rate 2, a share of e^-2 is left, about 0.68 of
	// the 5 m/s.
	EXPECT_NEAR(crate->Velocity().x, 5 * std::exp(-2.0f), 0.05f);
	// The rest of the speed has to go, or it would carry the crate about 0.027 m in the last two
	// steps, far beyond the tolerance there.
	crate->SetVelocity({});
	crate->SetAngularVelocity({0, 90, 0});
	RunSteps(1);
	EXPECT_NEAR(crate->AngularVelocity().y, 90, 1);
	crate->SetAngularVelocity({});
	crate->AddTorque({0, 1, 0});
	EXPECT_GT(crate->AngularVelocity().y, 10);
	crate->Object()->SetPosition({3, 3, 3}); // code can move a body, which is there at once and stays there
	RunSteps(2);
	EXPECT_LT(Distance(crate->Object()->Position(), {3, 3, 3}), 0.001f);
}

TEST_F(BodyTest, BodiesCanBeAddedAndRemovedAtRunTime) {
	MakeFloor();
	const Ref<SceneObject> lower = MakeBox("Lower", {0, 2, 0}, {1, 1, 1});
	const Ref<RigidBody> upper = MakeCrate({0, 2.75f, 0});
	RunSeconds(4);
	EXPECT_NEAR(upper->Object()->Position().y, 2.75f, 0.01f); // it rests on a box without a body, which doesn't fall
	EXPECT_TRUE(upper->IsAsleep());

	// The upper crate is asleep at this moment and must wake when its support begins to fall. The
	// lower box comes to rest with its middle at 0.5, so the crate ends at 1 + 0.25.
	const Ref<RigidBody> body = lower->Add<RigidBody>();
	RunSeconds(4);
	EXPECT_NEAR(lower->Position().y, 0.5f, 0.02f);
	EXPECT_NEAR(upper->Object()->Position().y, 1.25f, 0.02f);

	// Without its body the box is a fixed obstacle again. It stays wherever code puts it, even in
	// the air, as the exact comparison with 4 shows.
	Remove(body);
	RunSteps(1);
	lower->SetPosition({5, 0.5f, 0}); // the lower box is pulled away from under the upper one
	RunSeconds(3);
	EXPECT_NEAR(upper->Object()->Position().y, 0.25f, 0.02f);
	lower->SetPosition({5, 4, 0});
	RunSeconds(1);
	EXPECT_EQ(lower->Position().y, 4);

	upper->Object()->SetPosition({5, 4.75f, 0});
	RunSeconds(3);
	EXPECT_TRUE(upper->IsAsleep());
	// A trigger holds nothing up, so this change too has to wake the sleeping crate.
	lower->Find<BoxCollider>()->isTrigger = true; // as when the player picks up the lower box
	RunSeconds(3);
	EXPECT_NEAR(upper->Object()->Position().y, 0.25f, 0.02f);
}

TEST_F(BodyTest, IsMadeOfTheCollidersBelowIt) {
	MakeFloor();
	const Ref<SceneObject> table = NewObject("Table");
	table->SetPosition({0, 1, 0});
	table->Add<RigidBody>();
	MakeBox("Top", {0, 2, 0}, {1, 0.1f, 1})->PutUnder(table);
	MakeBox("Leg", {0, 1.5f, 0}, {0.8f, 1, 0.8f})->PutUnder(table);
	const Ref<RigidBody> vase = MakeCrate({0, 2.3f, 0});
	vase->Object()->PutUnder(table); // has a body of its own
	RunSeconds(3);
	// The leg reaches from the table's origin up to the top, so the origin ends on the floor. The
	// top's upper face is then at 1.05, and the vase's middle 0.25 above that.
	EXPECT_NEAR(table->Position().y, 0, 0.02f);
	EXPECT_NEAR(vase->Object()->Position().y, 1.3f, 0.03f);
	// At x = 0.45 the ray passes beside the vase and the leg, which is 0.4 wide on each side, and
	// meets just the top. The hit names the collider's own object, not the table that has the
	// body.
	EXPECT_EQ(CastRay({0.45f, 5, 0}, {0, -1, 0}, 10).object->name, "Top");
}

// Changes everything that the game may change between two steps, in random order.
TEST_F(BodyTest, SurvivesAllSwitches) {
	MakeFloor();
	std::vector<Ref<RigidBody>> bodies;
	for (int i = 0; i < 12; i++) {
		bodies.push_back(MakeCrate({RandomFloat(-1, 1), RandomFloat(1, 4), RandomFloat(-1, 1)}));
		MakeBox("Part", bodies.back()->Object()->Position(), {0.2f, 0.9f, 0.2f})->PutUnder(bodies.back()->Object());
	}
	for (int i = 0; i < 3000; i++) {
		const Ref<RigidBody> body = bodies[std::size_t(RandomInt(0, 12))];
		const Ref<SceneObject> object = body->Object();
		// Odd rounds change the body's own box, even ones the part below it. The part is the first
		// child because it was put there before any other body could be.
		const Ref<BoxCollider> box = i % 2 ? object->Find<BoxCollider>() : object->Child(0)->Find<BoxCollider>();
		switch (RandomInt(0, 12)) {
		case 0: body->isKinematic = !body->isKinematic; break;
		case 1: box->Enable(!box->IsEnabled()); break;
		case 2: box->isTrigger = !box->isTrigger; break;
		case 3: box->size = Vec3::All(RandomFloat(0.1f, 0.6f)); break;
		case 4: object->SetLocalScale(Vec3::All(RandomFloat(0.5f, 1.5f))); break;
		case 5: object->SetPosition({RandomFloat(-1, 1), RandomFloat(0.5f, 3), RandomFloat(-1, 1)}); break;
		case 6: object->Activate(!object->IsActive()); break;
		case 7: body->Enable(!body->IsEnabled()); break;
		case 8: body->AddImpulse({0, 1, 0}); break;
		case 9: CastRay({0, 9, 0}, {0, -1, 0}, 20); break;
		// Only the first body serves as a parent, and it isn't put under itself, so no circle of
		// parents can arise.
		case 10: object->PutUnder(i % 3 || body == bodies[0] ? Ref<SceneObject>() : bodies[0]->Object()); break;
		// Steps run on just one of the twelve numbers, so several changes usually pile up between
		// two steps.
		default: RunSteps(2);
		}
	}
	for (const Ref<RigidBody>& body : bodies) {
		const Vec3 place = body->Object()->Position();
		EXPECT_TRUE(std::isfinite(place.x) && std::isfinite(place.y) && std::isfinite(place.z));
	}
}

TEST_F(BodyTest, DoesntFlyThroughWalls) {
	MakeBox("Wall", {0, 0, 5}, {10, 10, 0.1f});
	const Ref<SceneObject> egg = NewObject("Egg");
	egg->Add<SphereCollider>()->radius = 0.03f;
	const Ref<RigidBody> body = egg->Add<RigidBody>();
	body->hasGravity = false;
	// At 30 m/s the egg moves 0.6 m per step, from 4.8 to 5.4, and would touch the wall in neither
	// place. The way between them has to be checked as well.
	body->SetVelocity({0, 0, 30});
	RunSeconds(1);
	EXPECT_LT(egg->Position().z, 5);
}

TEST_F(BodyTest, PassesThroughIgnoredThings) {
	const Ref<SceneObject> floor = MakeFloor();
	const Ref<RigidBody> ghost = MakeCrate({0, 1, 0}), other = MakeCrate({3, 1, 0}), third = MakeCrate({6, 1, 0});
	third->Object()->layer = 7;
	// The ghost ignores just this one floor, while the third crate misses it through its layer.
	// The other crate proves that the floor still carries the rest.
	IgnoreCollisions(ghost->Object(), floor);
	SetLayersCollide(7, 0, false);
	RunSeconds(2);
	EXPECT_LT(ghost->Object()->Position().y, -3);
	EXPECT_LT(third->Object()->Position().y, -3);
	EXPECT_NEAR(other->Object()->Position().y, 0.25f, 0.02f);
}

TEST_F(BodyTest, GlidesBetweenSteps) {
	const Ref<RigidBody> crate = MakeCrate({});
	crate->hasGravity = false;
	crate->SetVelocity({6, 0, 0});
	RunSteps(5);
	float last = crate->Object()->Position().x;
	for (int i = 0; i < 50; i++) { // at 60 frames a second
		world.Frame(1.0 / 60);
		// A frame is shorter than a step, so some frames contain no step. Unless positions are
		// blended, the crate would stand still in those and jump 0.12 m in the others, instead of
		// 0.1 m in each.
		EXPECT_NEAR(crate->Object()->Position().x - last, 0.1f, 0.002f);
		last = crate->Object()->Position().x;
	}
}

TEST_F(BodyTest, ABodyThatIsFixedWhileItMovesLiesStill) {
	const Ref<RigidBody> egg = MakeCrate({});
	egg->SetVelocity({6, 0, 0});
	egg->SetAngularVelocity({0, 90, 0});
	RunSteps(5);
	world.Frame(1.0 / 60);
	egg->isKinematic = true;
	// The shown pose may lag behind the last step, so it gets 0.05 s to catch up. After that it
	// must not change by a single bit.
	for (int i = 0; i < 3; i++)
		world.Frame(1.0 / 60);
	const Pose pose = egg->Object()->WorldPose();
	for (int i = 0; i < 10; i++) {
		world.Frame(1.0 / 60);
		EXPECT_EQ(egg->Object()->Position(), pose.position);
		EXPECT_EQ(egg->Object()->Rotation(), pose.rotation);
	}
}

// The same inputs give the same run, to the last bit.
TEST(BodyRunTest, IsTheSameEveryTime) {
	std::vector<Vec3> ends[2];
	for (std::vector<Vec3>& end : ends) {
		World world("");
		StartPhysics(world);
		NewObject("Floor")->Add<BoxCollider>()->size = {50, 1, 50};
		std::vector<Ref<SceneObject>> crates;
		for (int i = 0; i < 30; i++) {
			crates.push_back(NewObject("Crate"));
			// The crates start 0.6 apart in height, so they don't overlap, and are shifted
			// sideways by turns, so that the pile topples and many contacts arise.
			crates.back()->SetPosition({0.1f * float(i % 3), 1 + float(i) * 0.6f, 0.13f * float(i % 2)});
			crates.back()->Add<BoxCollider>()->size = Vec3::All(0.5f);
			crates.back()->Add<RigidBody>();
		}
		for (int i = 0; i < 200; i++)
			world.Frame(1.0 / 60);
		for (const Ref<SceneObject>& crate : crates)
			end.push_back(crate->Position());
		EndPhysics();
	}
	// Exact equality also exposes anything that leaks from the first world into the second.
	EXPECT_EQ(ends[0], ends[1]);
}
