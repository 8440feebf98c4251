/*
 * Starts physics for a world of its own before each test and ends it afterwards, and offers short
 * ways to place boxes and to let whole steps pass.
 */
#pragma once
#include "engine/Rooms.h"
#include "engine/physics/CharacterMotor.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "tests/WorldTest.h"

// A world with physics; a frame is one fixed step.
class PhysicsTest : public WorldTest {
protected:
	PhysicsTest() { StartPhysics(world); }
	~PhysicsTest() override { EndPhysics(); }

	void RunSteps(int count) { RunFrames(count, fixedStepTime); }
	// Rounds down to whole steps, so a part of a step at the end is dropped.
	void RunSeconds(double seconds) { RunSteps(int(seconds / fixedStepTime)); }

	static Ref<SceneObject> MakeBox(const std::string& name, Vec3 position, Vec3 size) {
		const Ref<SceneObject> object = NewObject(name);
		object->SetPosition(position);
		object->Add<BoxCollider>()->size = size;
		return object;
	}
	// The centre lies half the thickness below zero, so the top is at y = 0.
	static Ref<SceneObject> MakeFloor() { return MakeBox("Floor", {0, -0.5f, 0}, {100, 1, 100}); }
	static Ref<RigidBody> MakeCrate(Vec3 position) { return MakeBox("Crate", position, Vec3::All(0.5f))->Add<RigidBody>(); }
};
