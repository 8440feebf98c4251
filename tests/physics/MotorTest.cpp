/*
 * Walks a character over floors, steps, ramps and stairs, against walls, doors and loose things,
 * and checks where it ends up and how smoothly it gets there. The fixture builds a floor and a
 * player at the origin; a case adds obstacles, sets a walking direction, which stays in force
 * until the next one, and lets time pass. Cases that run whole steps test the movement itself, and
 * those that run short frames test what is shown between steps. The expected places come from the
 * speed of 4.5 m/s and the player's radius of 0.35 m. The last case does the same for a simpler
 * motor that heads for a goal.
 */
#include "tests/physics/PhysicsTest.h"

#include <cmath>
#include <numbers>

class MotorTest : public PhysicsTest {
protected:
	MotorTest() {
		MakeFloor();
		player = NewObject("Player")->Add<CharacterMotor>();
		RunSteps(2);
	}
	Vec3 Place() const { return player->Object()->Position(); }
	// Stops the player and waits until it has come to rest and the shown place has caught up, so
	// that places can be compared closely.
	void Settle() {
		player->Walk({});
		RunSeconds(0.6);
	}
	void ExpectAt(Vec3 expected, float tolerance = 0.01f) const {
		EXPECT_LT(Distance(Place(), expected), tolerance) << Place().x << " " << Place().y << " " << Place().z;
	}
	// A ramp that begins at z = 2 and rises away from there.
	static void MakeRamp(float degrees) {
		const float angle = degrees * std::numbers::pi_v<float> / 180;
		const Vec3 along{0, std::sin(angle), std::cos(angle)}, up{0, std::cos(angle), -std::sin(angle)};
		// The middle of the box lies half its length along the slope and half its thickness below
		// the surface. This puts the upper edge exactly at y = 0, z = 2 for any angle, so there is
		// no lip to climb.
		const Ref<SceneObject> ramp = MakeBox("Ramp", Vec3{0, 0, 2} + along * 10 - up * 0.5f, {4, 1, 20});
		ramp->SetRotation(Quat::FromAngles({-degrees, 0, 0}));
	}
	Ref<CharacterMotor> player;
};

TEST_F(MotorTest, WalksAtItsSpeed) {
	ExpectAt({0, 0, 0});
	player->Walk({0, 0, 1});
	RunSeconds(2);
	EXPECT_NEAR(Place().z, 9, 0.2f);
	EXPECT_TRUE(player->IsOnGround());
	EXPECT_NEAR(player->Velocity().Length(), 4.5f, 0.01f);
	// A direction of length 0.5 means half the speed: 2.25 m/s for 2 s give 4.5 m.
	player->Walk({-0.5f, 0, 0});
	RunSeconds(2);
	EXPECT_NEAR(Place().x, -4.5f, 0.2f);
	Settle();
	EXPECT_EQ(player->Velocity(), Vec3());
	EXPECT_NEAR(Place().y, 0, 0.001f);
}

TEST_F(MotorTest, TakesStepsAndSlopesUpToItsLimits) {
	// The cases enclose the limits from both sides: a step between 0.28 and 0.4 m, a slope between
	// 45 and 55 degrees.
	const struct { const char* what; float step, slope; bool isTaken; } grounds[] = {
		{"a kerb", 0.05f, 0, true}, {"a low step", 0.15f, 0, true}, {"a step", 0.28f, 0, true}, {"a bench", 0.4f, 0, false}, {"a wall", 3, 0, false},
		{"a ramp", 0, 15, true}, {"a steep ramp", 0, 45, true}, {"a roof", 0, 55, false}, {"a cliff", 0, 80, false},
	};
	for (const auto& ground : grounds) {
		SCOPED_TRACE(ground.what);
		player->Teleport({0, 0, 0});
		// Both kinds of ground begin at z = 2 and are named "Ramp", so that the same line below
		// can remove either.
		if (ground.step > 0)
			MakeBox("Ramp", {0, ground.step / 2, 12}, {4, ground.step, 20});
		else
			MakeRamp(ground.slope);
		player->Walk({0, 0, 1});
		RunSeconds(1);
		Settle();
		if (ground.isTaken) {
			const float expected = ground.step > 0 ? ground.step : (Place().z - 2) * std::tan(ground.slope * std::numbers::pi_v<float> / 180);
			// The distance is the same on a ramp of 45 degrees as on a step, so the speed counts
			// along the ground plan and not along the slope.
			EXPECT_NEAR(Place().z, 4.5f, 0.2f);
			// At 45 degrees a ball of radius 0.35 has its lowest point 0.35 / cos 45° - 0.35 =
			// 0.145 m above the line.
			EXPECT_NEAR(Place().y, expected, ground.step > 0 ? 0.005f : 0.35f); // on a ramp, the capsule's round end stands slightly off the line
			EXPECT_TRUE(player->IsOnGround());
			player->Walk({0, 0, -1}); // goes back down without leaving the ground
			for (int i = 0; i < 50; i++) {
				RunSteps(1);
				EXPECT_TRUE(player->IsOnGround());
			}
			Settle();
			EXPECT_NEAR(Place().y, 0, 0.005f);
		} else {
			EXPECT_LT(Place().z, 2);
			EXPECT_NEAR(Place().y, 0, 0.02f);
		}
		Destroy(Scene()->Child("Ramp"));
		RunSteps(1);
	}
}

TEST_F(MotorTest, GlidesAtAnyFrameRate) {
	MakeBox("Kerb", {0, 0.1f, 25}, {4, 0.2f, 30}); // from z = 10
	player->Walk({0, 0, 1});
	// The player has to reach full speed first, since each frame below is expected to cover the
	// same distance.
	RunSeconds(0.2);
	Vec3 last = Place();
	for (int i = 0; i < 144 * 3; i++) {
		world.Frame(1.0 / 144);
		const Vec3 way = Place() - last;
		last = Place();
		EXPECT_NEAR(way.z, 4.5f / 144, 0.0015f);
		EXPECT_GE(way.y, -0.0002f);
		// A kerb of 0.2 m must therefore be spread over at least ten frames.
		EXPECT_LE(way.y, 0.02f); // the step is taken smoothly
	}
	EXPECT_NEAR(last.y, 0.2f, 0.01f);
}

TEST_F(MotorTest, TakesStairsWithoutJolts) {
	// Stair i begins at z = 5 + 0.28 * i and is 0.18 * (i + 1) high, so the last one begins at 6.4
	// and is 1.08 high.
	for (int i = 0; i < 6; i++)
		MakeBox("Stair", {0, 0.09f * float(i + 1), 15 + 0.28f * float(i)}, {4, 0.18f * float(i + 1), 20});
	for (const float way : {1.0f, -1.0f}) {
		player->Walk({0, 0, way});
		Vec3 last = Place();
		float lastRise = 0;
		for (int i = 0; i < 120; i++) {
			world.Frame(1 / 60.0);
			const float rise = Place().y - last.y;
			// Compares the rise with that of the frame before, so a sudden start or stop counts as
			// a jolt even if the rise itself is small.
			EXPECT_NEAR(rise, lastRise, 0.02f);
			EXPECT_LT(std::abs(rise), 0.07f); // the stairs themselves rise by 0.048
			lastRise = rise;
			last = Place();
		}
		EXPECT_NEAR(last.y, way > 0 ? 1.08f : 0, 0.001f);
	}
}

TEST_F(MotorTest, SlidesAlongWallsAndStopsInCorners) {
	MakeBox("Wall", {0, 1, 2}, {40, 4, 1});
	player->Walk(Vec3{1, 0, 1}.Normalized());
	RunSeconds(2);
	EXPECT_NEAR(Place().z, 1.5f - 0.35f, 0.01f);
	// Only the part of the speed along the wall is left, 4.5 / √2 = 3.18 m/s, and the wall must
	// not brake it further.
	EXPECT_NEAR(Place().x, 9 / std::sqrt(2.0f), 0.3f);
	MakeBox("End", {8, 1, 0}, {1, 4, 4});
	RunSeconds(1);
	const Vec3 corner = Place();
	EXPECT_NEAR(corner.x, 7.5f - 0.35f, 0.01f);
	RunSeconds(1);
	ExpectAt(corner, 0.002f); // the player doesn't tremble
}

TEST_F(MotorTest, StandsStillBesidePostsInAWall) {
	MakeBox("Wall", {0, 1, 5}, {40, 4, 1});
	for (const float depth : {0.02f, 0.1f, 0.2f, 0.3f}) {
		// The middle of the post lies on the wall's face at z = 4.5, so just half its thickness,
		// which is the depth, sticks out.
		const Ref<SceneObject> post = MakeBox("Post", {1, 1, 4.5f}, {0.3f, 4, 2 * depth});
		for (float angle = 5; angle < 60; angle += 5) {
			player->Teleport({0.5f, 0, 3});
			player->Walk(Quat::FromAngles({0, angle, 0}).Forward());
			RunSeconds(2);
			for (int i = 0; i < 25; i++) {
				const Vec3 last = player->Velocity();
				RunSteps(1);
				// After 2 s the player either stands or slides on. A negative product means that
				// the velocity has turned round from one step to the next, which shows as
				// trembling.
				ASSERT_GT(Dot(player->Velocity(), last), -0.001f) << "a post of " << depth << " m, walking at " << angle << " degrees";
			}
		}
		Destroy(post);
	}
}

TEST_F(MotorTest, SlidesAlongWallsWithWhatItPushes) {
	const Ref<SceneObject> cart = NewObject("Cart");
	cart->PutUnder(player->Object());
	cart->SetLocalPosition({0, 0.6f, 1});
	const Ref<BoxCollider> load = cart->Add<BoxCollider>();
	load->size = {0.8f, 0.7f, 1.2f};
	player->Push(load);
	// The kerb is 0.2 m high and the load's lower edge is at 0.25, so the load passes above it
	// while the player steps onto it.
	MakeBox("Kerb", {0, 0, 1.5f}, {4, 0.4f, 1});
	MakeBox("Wall", {0, 1, 6}, {40, 4, 1});
	// The load reaches 1 + 0.6 m ahead of the player, so it has to stop that far from the wall's
	// face at 5.5.
	const float there = 5.5f - 1.6f;
	player->Walk({0, 0, 1});
	RunSeconds(2);
	EXPECT_NEAR(Place().z, there, 0.01f);
	player->Walk(Vec3{1, 0, 1}.Normalized());
	RunSeconds(1);
	EXPECT_NEAR(Place().z, there, 0.01f);
	EXPECT_NEAR(Place().x, 4.5f / std::sqrt(2.0f), 0.2f);

	player->Walk({0, 0, 1});
	player->Object()->SetRotation(Quat::FromAngles({0, 180, 0}));
	RunSeconds(1);
	// With the load behind, just the player's own radius keeps it from the wall.
	EXPECT_NEAR(Place().z, 5.5f - 0.35f, 0.01f);
	player->Walk({});
	for (float angle = 180; angle >= 0; angle -= 5) { // the wall pushes the cart, and so the player, back
		player->Object()->SetRotation(Quat::FromAngles({0, angle, 0}));
		RunSteps(1);
	}
	EXPECT_NEAR(Place().z, there, 0.1f);
	// Once let go, the load no longer holds the player back, though it still points at the wall.
	player->Push(none);
	player->Walk({0, 0, 1});
	RunSeconds(1);
	EXPECT_NEAR(Place().z, 5.5f - 0.35f, 0.01f);
}

TEST_F(MotorTest, ACartPushesSmallBoxesAside) {
	constexpr Vec3 size{0.8f, 0.68f, 1.24f};
	const Ref<SceneObject> cart = NewObject("Cart");
	cart->PutUnder(player->Object());
	cart->SetLocalPosition({0, 0.59f, 1.2f}); // its lower edge is above the kerbs, and small boxes are hardly higher than that
	cart->Add<RigidBody>()->isKinematic = true;
	const Ref<BoxCollider> load = cart->Add<BoxCollider>();
	load->size = size;
	player->Push(load);
	// At 15 frames a second the cart moves 0.3 m per frame, nearly the length of a box, so a box
	// could easily end up below it.
	for (const double frame : {1 / 60., 1 / 15.})
		for (const float aside : {-0.5f, -0.3f, -0.1f, 0.f, 0.2f, 0.4f}) {
			player->Walk({});
			player->Teleport({});
			const Ref<SceneObject> box = MakeBox("Small box", {aside, 0.167f, 4}, {0.46f, 0.334f, 0.36f});
			const Ref<RigidBody> body = box->Add<RigidBody>();
			body->mass = 4;
			body->keepsUpright = true;
			RunFrames(10, frame);
			player->Walk({0, 0, 1});
			for (double time = 0; time < 3; time += frame) {
				RunFrames(1, frame);
				const Vec3 way = box->Position() - cart->Position();
				// The cart isn't turned here, so comparing along x and z is enough to tell whether
				// the box's middle is within its outline.
				ASSERT_FALSE(std::abs(way.x) < size.x / 2 && std::abs(way.z) < size.z / 2) << "the box lies below the cart, " << aside << " m aside";
				ASSERT_LT(std::abs(way.x), 2) << "the box was flung away";
			}
			EXPECT_GT(Place().z, box->Position().z) << "the cart didn't pass";
			Destroy(box);
		}
}

TEST_F(MotorTest, PassesOnlyUnderBeamsThatAreHighEnough) {
	MakeBox("Beam", {0, 2.5f, 3}, {4, 2, 1}); // 1.5 m above the ground
	player->Walk({0, 0, 1});
	RunSeconds(2);
	EXPECT_LT(Place().z, 2.5f);
	EXPECT_NEAR(Place().y, 0, 0.02f);
	// The height is changed while the player presses against the beam, and must take effect
	// without a new call to Walk.
	player->height = 1.4f;
	RunSeconds(1);
	EXPECT_GT(Place().z, 3.5f);
}

TEST_F(MotorTest, FallsAndJumps) {
	player->Jump();
	RunSteps(5);
	EXPECT_NEAR(Place().y, 0, 0.001f); // without a jump height, the player can't jump
	player->jumpHeight = 1;
	player->Jump();
	float highest = 0;
	// A jump of 1 m takes about 0.9 s under normal gravity, so 1.2 s include the landing.
	for (int i = 0; i < 60; i++) {
		RunSteps(1);
		highest = std::max(highest, Place().y);
	}
	EXPECT_NEAR(highest, 1, 0.1f);
	EXPECT_TRUE(player->IsOnGround());
	player->Teleport({0, 5, 0});
	RunSteps(3);
	EXPECT_FALSE(player->IsOnGround());
	RunSeconds(2);
	ExpectAt({0, 0, 0});
}

TEST_F(MotorTest, TeleportsWithoutGliding) {
	MakeBox("Wall", {0, 1, 5}, {40, 4, 1});
	player->Walk({0, 0, 1});
	RunSteps(5);
	player->Walk({});
	// The way leads through the wall, so the player must be placed there and not moved there.
	player->Teleport({3, 0, 20});
	EXPECT_EQ(Place(), (Vec3{3, 0, 20}));
	// This frame is shorter than a step, so a place blended with the old one would show up here.
	world.Frame(0.005);
	EXPECT_EQ(Place(), (Vec3{3, 0, 20}));
	RunSteps(2);
	ExpectAt({3, 0, 20}, 0.002f);
	player->Object()->SetPosition({-3, 0, 20}); // moving the object does the same
	RunSteps(2);
	ExpectAt({-3, 0, 20}, 0.002f);
	player->Object()->SetRotation(Quat::FromAngles({0, 90, 0})); // turning doesn't move the player
	RunSteps(2);
	ExpectAt({-3, 0, 20}, 0.002f);
}

TEST_F(MotorTest, WalksThroughWhatItIgnores) {
	const Ref<SceneObject> gate = MakeBox("Gate", {0, 1, 2}, {4, 2, 0.2f});
	const Ref<SceneObject> zone = MakeBox("Zone", {0, 1, 4}, {4, 2, 0.2f});
	zone->Find<Collider>()->isTrigger = true;
	player->Walk({0, 0, 1});
	RunSeconds(1);
	EXPECT_LT(Place().z, 2);
	player->Ignore(gate->Find<Collider>());
	RunSeconds(1);
	EXPECT_GT(Place().z, 4.5f);
	// The gate becomes solid again, so the way back ends behind it. The zone lets the player
	// through both times, being a trigger.
	player->Ignore(gate->Find<Collider>(), false);
	player->Walk({0, 0, -1});
	RunSeconds(2);
	EXPECT_GT(Place().z, 2);
}

TEST_F(MotorTest, PushesLooseThingsAside) {
	// The crate stands slightly off the middle, which decides the side to which it is pushed.
	const Ref<RigidBody> crate = MakeCrate({0.05f, 0.25f, 2});
	player->Walk({0, 0, 1});
	RunSeconds(1);
	EXPECT_NEAR(Place().z, 4.5f, 0.2f); // not even slowed down
	EXPECT_NEAR(Place().y, 0, 0.001f);
	EXPECT_GT(crate->Object()->Position().z, 2.2f);
	EXPECT_GT(std::abs(crate->Object()->Position().x), 0.5f);
}

TEST_F(MotorTest, APileStopsItUntilItIsTakenApart) {
	MakeCrate({0, 0.25f, 2});
	const Ref<RigidBody> upper = MakeCrate({0, 0.76f, 2});
	RunSeconds(0.5f);
	player->Walk({0, 0, 1});
	RunSeconds(1);
	// The crates' near face is at 1.75, less the radius of 0.35. A crate with another on top isn't
	// pushed away, unlike a single one.
	EXPECT_NEAR(Place().z, 1.4f, 0.1f);
	EXPECT_NEAR(upper->Object()->Position().y, 0.75f, 0.02f);
	upper->Object()->Deactivate();
	RunSeconds(1);
	EXPECT_GT(Place().z, 3);
}

// The player walks on beside the hinge of a closing door, and must neither be pressed through the wall nor get stuck behind the door.
TEST_F(MotorTest, ADoorPressesNobodyIntoAWall) {
	MakeBox("Wall", {-0.4f, 1.4f, 0}, {0.1f, 2.8f, 20});
	MakeBox("Front", {2, 1.4f, 2}, {2.1f, 2.8f, 0.1f});
	const Ref<SceneObject> door = NewObject("Door");
	door->SetPosition({0, 0, 2});
	MakeBox("Leaf", {}, {0.9f, 2, 0.08f})->PutUnder(door);
	// The door turns about its own origin, and the leaf is shifted so that its edge is at the
	// hinge.
	door->Child(0)->SetLocalPosition({0.46f, 1, 0});
	for (const float step : {4.f, 12.f, 25.f, 51.f, 102.f}) // degrees in a frame
		for (int x = 0; x < 12; x++)
			for (int z = 0; z < 20; z++) {
				const Vec3 begin{float(x) * 0.05f, 0, 0.6f + float(z) * 0.05f};
				door->SetRotation({});
				player->Teleport(begin);
				player->Walk({-0.3f, 0, 1});
				for (int i = 0; i < 40; i++) {
					// At 102 degrees the leaf's far end is at x = 0.91 * cos 102° = -0.19, and the
					// wall's face at -0.35. The player doesn't fit between them and has to be
					// moved out, even when the door gets there in a single step.
					door->SetRotation(Quat::FromAngles({0, std::min(102.f, float(i) * step), 0}));
					RunSteps(1);
					ASSERT_GT(Place().x, -0.4f) << begin.x << " " << begin.z << ", " << step;
				}
				const Vec3 pressed = Place();
				player->Walk({0.1f, 0, -1});
				RunSteps(50);
				ASSERT_GT(Distance(Place(), pressed), 1) << begin.x << " " << begin.z << ", " << step << " at " << pressed.x << " " << pressed.z;
			}
}

// Walks at random through a yard full of boxes at all angles.
TEST_F(MotorTest, NeverGetsStuckInThingsOrFallsThroughThem) {
	for (int i = 0; i < 250; i++) {
		const Vec3 size{RandomFloat(0.1f, 3), RandomFloat(0.05f, 2), RandomFloat(0.1f, 3)};
		const Vec3 place{RandomFloat(-15, 15), size.y * RandomFloat(0.2f, 0.6f), RandomFloat(-15, 15)};
		// Boxes near the origin are left out, as the player would start inside them.
		if (place.Length() > 3)
			MakeBox("Thing", place, size)->SetRotation(Quat::FromAngles({RandomFloat(-20, 20), RandomFloat(0, 360), RandomFloat(-20, 20)}));
	}
	player->speed = 9;
	float farthest = 0;
	for (int i = 0; i < 2000; i++) {
		if (i % 25 == 0)
			player->Walk(Quat::FromAngles({0, RandomFloat(0, 360), 0}).Forward() + Place() * -0.03f);
		const Vec3 last = Place();
		RunSteps(1);
		farthest = std::max(farthest, Place().Length());
		// At 9 m/s a step covers 0.18 m, so 0.5 m means that the player was thrown or has jumped
		// through something.
		ASSERT_LT(Distance(Place(), last), 0.5f) << i;
		ASSERT_GT(Place().y, -0.31f) << i;
		const Vec3 middle = player->Object()->Position() + Vec3{0, 0.9f, 0};
		// The ball is 0.1 m smaller in radius than the player, so touching a box is allowed but
		// being inside one isn't.
		for (const Ref<Collider>& other : FindColliders(middle, 0.25f))
			ASSERT_EQ(other->Object(), player->Object()) << i << " " << Place().x << " " << Place().y << " " << Place().z;
	}
	// A player that was stuck at the start would pass the checks above, so it must also have got
	// somewhere.
	EXPECT_GT(farthest, 8);
}

TEST_F(MotorTest, AnAmbientAnimalFollowsTheGround) {
	MakeRamp(20);
	const Ref<SceneObject> duck = MakeBox("Duck", {1, 0, 0}, Vec3::All(0.3f));
	const Ref<SimpleMotor> motor = duck->Add<SimpleMotor>();
	motor->GoTo({1, 0, 4});
	RunSeconds(2);
	EXPECT_FALSE(motor->HasArrived());
	EXPECT_NEAR(duck->Position().z, 2, 0.1f);
	RunSeconds(3);
	EXPECT_TRUE(motor->HasArrived());
	// The goal was given at height 0, but the duck ends on the ramp, 2 * tan 20° = 0.73 m up. So
	// the height comes from the ground, and arriving doesn't depend on it.
	EXPECT_LT(Distance(duck->Position(), {1, 2 * std::tan(20 * std::numbers::pi_v<float> / 180), 4}), 0.01f);
}
