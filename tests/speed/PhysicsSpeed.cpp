/*
 * Times physics frames in a yard with different contents, and a ray cast after a move. A benchmark
 * creates a Yard, fills it, and hands its state to Run, which lets things settle before it
 * measures. Physics starts and ends with the Yard, so objects are added only while one exists.
 */
#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

#include <benchmark/benchmark.h>

#include <memory>

// Measures frames of a yard full of things, one fixed step each, and for comparison of an empty yard.
namespace {

class Yard {
public:
	Yard() {
		StartPhysics(world);
		Make({0, -0.5f, 0}, {400, 1, 400});
	}
	~Yard() { EndPhysics(); }

	static Ref<SceneObject> Make(Vec3 position, Vec3 size) {
		const Ref<SceneObject> object = NewObject("Thing");
		object->SetPosition(position);
		object->Add<BoxCollider>()->size = size;
		return object;
	}
	void AddBodies(int count) {
		// Rows of 40, 1.5 apart: body 41 lies at x 1.5, z 1.5. At height 0.25 the cubes of 0.5
		// start exactly on the ground, with gaps of 1 between them, so they settle quickly.
		for (int i = 0; i < count; i++)
			Make({float(i % 40) * 1.5f, 0.25f, float(i / 40) * 1.5f}, Vec3::All(0.5f))->Add<RigidBody>();
	}
	void AddTriggers(int count) { // each around a few of the bodies
		// Spacing of 3 is twice that of the bodies, so trigger 21 at x 3, z 3 is centred on body
		// 82.
		for (int i = 0; i < count; i++)
			Make({float(i % 20) * 3, 0.5f, float(i / 20) * 3}, {2.5f, 1, 2.5f})->Find<Collider>()->isTrigger = true;
	}
	void AddStillThings(int count) {
		for (int i = 0; i < count; i++)
			Make({float(i % 100) * 2 - 200, 1, float(i / 100) * 2 - 200}, {1, 2, 1});
	}
	void Run(benchmark::State& state) {
		for (int i = 0; i < 300; i++) // until nothing moves any more
			world.Frame(fixedStepTime);
		for (auto _ : state)
			world.Frame(fixedStepTime);
	}

	// Although declared last, it is built before the constructor's body passes it to StartPhysics,
	// and destroyed after EndPhysics.
	World world{""};
};

}

static void EmptyYard(benchmark::State& state) { Yard().Run(state); }
BENCHMARK(EmptyYard)->Unit(benchmark::kMicrosecond);

static void BodiesAtRest(benchmark::State& state) {
	Yard yard;
	yard.AddBodies(1000);
	yard.Run(state);
}
BENCHMARK(BodiesAtRest)->Unit(benchmark::kMicrosecond);

static void BodiesAtRestInTriggers(benchmark::State& state) {
	Yard yard;
	yard.AddBodies(1000);
	yard.AddTriggers(200);
	yard.Run(state);
}
BENCHMARK(BodiesAtRestInTriggers)->Unit(benchmark::kMicrosecond);

static void StillColliders(benchmark::State& state) {
	Yard yard;
	yard.AddStillThings(5000);
	yard.Run(state);
}
BENCHMARK(StillColliders)->Unit(benchmark::kMicrosecond);

// Measures a ray among 5,000 colliders, after something moved.
static void RayAfterAMove(benchmark::State& state) {
	Yard yard;
	yard.AddStillThings(5000);
	const Ref<SceneObject> mover = Yard::Make({0, 10, 0}, {1, 1, 1});
	float x = 0;
	for (auto _ : state) {
		// The ray starts above the mover and follows it, meeting its top at 10.5 after a distance
		// of 1.5. The mover starts at x 0 and goes away from the still things, which end at x
		// -1.5.
		mover->SetPosition({x += 0.01f, 10, 0});
		benchmark::DoNotOptimize(CastRay({x, 12, 0}, {0, -1, 0}, 20));
	}
}
BENCHMARK(RayAfterAMove)->Unit(benchmark::kMicrosecond);
