/*
 * Checks which pairs of colliders get begin, stay and end calls from triggers, and what a
 * collision tells its listener. Most tests share one trigger zone at the origin, reaching 1 to
 * each side, whose listener writes each call as a sign and a name. A test changes something, runs
 * a step and compares the text; reading it also empties it, so each comparison covers just the
 * calls since the last one.
 */
#include "tests/physics/PhysicsTest.h"
#include "tests/physics/TriggerTest.h"

#include "engine/core/Register.h"

#include <cmath>

// Both listeners are declared in the header and registered here.
REGISTER(ZoneListener)
REGISTER(BumpListener)

class TriggerTest : public PhysicsTest {
protected:
	TriggerTest() {
		zone = MakeBox("Zone", {}, {2, 2, 2});
		zone->Find<Collider>()->isTrigger = true;
		listener = zone->Add<ZoneListener>();
	}
	// Runs a step, and returns the calls that the zone got in it.
	std::string Next() {
		RunSteps(1);
		return listener->Hear();
	}
	Ref<SceneObject> zone;
	Ref<ZoneListener> listener;
};

// Everything that can move is reported when it enters the zone, stays there and leaves.
TEST_F(TriggerTest, ReportsEveryPairInWhichSomethingMoves) {
	// Asleep differs from Dynamic just by the long wait before the move, which gives the body time
	// to fall asleep outside the zone.
	enum Mover { Dynamic, Asleep, Kinematic, WithoutBody, Motor, AlsoTrigger, Child };
	for (const Mover mover : {Dynamic, Asleep, Kinematic, WithoutBody, Motor, AlsoTrigger, Child}) {
		SCOPED_TRACE(mover);
		Ref<SceneObject> object = mover == Motor ? NewObject("X") : MakeBox("X", {}, {0.5f, 0.5f, 0.5f});
		Ref<SceneObject> top = object;
		// The box is made inside the zone but moved out before any step runs, so no begin is
		// heard.
		object->SetPosition({20, 0, 0});
		if (mover == Dynamic || mover == Asleep || mover == Kinematic || mover == AlsoTrigger) {
			const Ref<RigidBody> body = object->Add<RigidBody>();
			body->hasGravity = false;
			body->isKinematic = mover == Kinematic;
			object->Find<Collider>()->isTrigger = mover == AlsoTrigger;
		} else if (mover == Motor) {
			object->Add<CharacterMotor>();
			// There is ground with its top at y = 0 at both places where the motor stands. The
			// second floor reaches into the zone, but neither of them moves, so no call names it.
			MakeBox("Floor", {20, -0.5f, 0}, {1, 1, 1});
			MakeBox("Floor", {0, -0.5f, 0}, {1, 1, 1});
		} else if (mover == Child) {
			top = NewObject("Cart");
			top->SetPosition({20, 0, 0});
			object->PutUnder(top);
		}
		RunSteps(mover == Asleep ? 200 : 2);
		EXPECT_EQ(listener->Hear(), "");
		top->SetPosition({0, 0, 0});
		EXPECT_EQ(Next(), "+X");
		EXPECT_EQ(Next(), ".X");
		RunSteps(200); // it falls asleep there
		// Throws away the stays of the 200 steps, so that the next step is heard alone.
		listener->Hear();
		EXPECT_EQ(Next(), ".X");
		top->SetPosition({20, 0, 0});
		EXPECT_EQ(Next(), "-X");
		EXPECT_EQ(Next(), "");
		// Clears the place for the next mover, which has the same name.
		Destroy(top);
		RunSteps(1);
	}
}

TEST_F(TriggerTest, ReportsAZoneThatMovesOntoStillThings) {
	MakeBox("Shelf", {5, 0, 0}, {1, 1, 1});
	RunSteps(2);
	zone->SetPosition({5, 0, 0});
	EXPECT_EQ(Next(), "+Shelf");
	// The zone now covers 8 to 10, and the shelf ends at 5.5.
	zone->SetPosition({9, 0, 0});
	EXPECT_EQ(Next(), "-Shelf");
}

TEST_F(TriggerTest, DoesNotReportPairsThatNeverMove) {
	MakeBox("Shelf", {}, {1, 1, 1});
	EXPECT_EQ(Next() + Next(), "");
}

TEST_F(TriggerTest, FollowsChangesOfObjectsAndColliders) {
	const Ref<SceneObject> crate = MakeBox("Crate", {}, {0.5f, 0.5f, 0.5f});
	crate->Add<RigidBody>()->isKinematic = true;
	const Ref<Collider> collider = crate->Find<Collider>();
	// The steps build on each other, so their order matters. Switching a collider or its object
	// off forgets the pair without an end, and switching it on begins anew. A pair that stops
	// counting while both are active does get an end, as when the zone turns solid. One trigger in
	// the pair is enough: the solid zone hears the crate once that is a trigger. The thin zone
	// still cuts the crate, but raised by 1 it starts at 0.95, above the crate's top at 0.25.
	const struct { const char* what; std::function<void()> change; const char* heard; } steps[] = {
		{"it is there from the start", [] {}, "+Crate"},
		{"collider off: no end", [&] { collider->Disable(); }, ""},
		{"and on: anew", [&] { collider->Enable(); }, "+Crate"},
		{"off and on between two steps", [&] { collider->Disable(); collider->Enable(); }, "+Crate"},
		{"object off", [&] { crate->Deactivate(); }, ""},
		{"and on", [&] { crate->Activate(); }, "+Crate"},
		{"zone off", [&] { zone->Find<Collider>()->Disable(); }, ""},
		{"and on", [&] { zone->Find<Collider>()->Enable(); }, "+Crate"},
		{"zone solid", [&] { zone->Find<Collider>()->isTrigger = false; }, "-Crate"},
		{"crate a trigger itself", [&] { collider->isTrigger = true; }, "+Crate"},
		{"zone smaller", [&] { zone->Find<BoxCollider>()->size = {2, 0.1f, 2}; }, ".Crate"},
		{"and elsewhere", [&] { zone->Find<BoxCollider>()->centre = {0, 1, 0}; }, "-Crate"},
		{"and back", [&] { zone->Find<BoxCollider>()->centre = {}; }, "+Crate"},
		{"without its body", [&] { Remove(crate->Find<RigidBody>()); }, ".Crate"},
		{"destroyed: there until the frame's end", [&] { Destroy(crate); }, ".Crate"},
		{"no end", [] {}, ""},
	};
	for (const auto& step : steps) {
		SCOPED_TRACE(step.what);
		step.change();
		EXPECT_EQ(Next(), step.heard);
	}
}

TEST_F(TriggerTest, TellsTheZoneAndTheBodyOfTheThing) {
	const Ref<SceneObject> cart = NewObject("Cart");
	cart->Add<RigidBody>()->isKinematic = true;
	const Ref<ZoneListener> onCart = cart->Add<ZoneListener>();
	MakeBox("Basket", {}, {1, 1, 1})->PutUnder(cart);
	// The zone is told the collider's own object, while the other call goes to the listener beside
	// the body, on the parent.
	EXPECT_EQ(Next(), "+Basket");
	EXPECT_EQ(onCart->Hear(), "+Zone");
}

TEST_F(TriggerTest, AThingThatOnlyTouchesTheZoneIsNotInIt) {
	// Its side is at 1.5 - 0.5 = 1, exactly the zone's. At 1.49 they overlap by 0.01.
	const Ref<SceneObject> rack = MakeBox("Rack", {1.5f, 0, 0}, {1, 1, 1});
	rack->Add<RigidBody>()->isKinematic = true;
	EXPECT_EQ(Next(), "");
	rack->SetPosition({1.49f, 0, 0});
	EXPECT_EQ(Next(), "+Rack");
}

TEST_F(TriggerTest, PartsOfOneThingDontNoticeEachOther) {
	// The handle has no body of its own and so belongs to the zone's.
	zone->Add<RigidBody>()->isKinematic = true;
	MakeBox("Handle", {}, {1, 1, 1})->PutUnder(zone);
	EXPECT_EQ(Next(), "");
}

TEST_F(TriggerTest, ReportsBumps) {
	MakeBox("Ground", {0, -10.5f, 0}, {10, 1, 10});
	const Ref<RigidBody> egg = MakeCrate({0, -5, 0});
	const Ref<BumpListener> bumps = egg->Object()->Add<BumpListener>();
	zone->Deactivate();
	RunSeconds(2);
	EXPECT_EQ(bumps->heard, "+Ground");
	// The ground's top is at -10 and the crate reaches 0.25 down, so it falls from -5 to -9.75,
	// which is 4.75. The speed at the bump is the root of 2 * g * height, about 9.65.
	EXPECT_NEAR(bumps->speed, std::sqrt(2 * 9.81f * 4.75f), 0.5f);
	EXPECT_NEAR(bumps->point.y, -10, 0.2f);
	// Lifting the crate away ends the contact in the next step. The text still has the begin,
	// since it isn't emptied here.
	egg->Object()->SetPosition({0, -5, 0});
	RunSteps(1);
	EXPECT_EQ(bumps->heard, "+Ground-Ground");
}
