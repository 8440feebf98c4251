/*
 * Times what navigation costs: 300 agents that keep walking, building the walkable ground with and
 * without its stored data, and moving an obstacle. Each of these sets up its own Field, a world
 * with random boxes and one NavSurface, and its timed loop drives the surface through Build or
 * world frames. Data goes to a temporary folder, which Field empties at its start and deletes at
 * its end.
 */
#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"

#include <benchmark/benchmark.h>

#include <filesystem>

// A field as large as the farm, with fences and houses, and two kinds of agents.
namespace {

struct Field {
	World world;
	Ref<NavSurface> surface;

	Field() {
		SetDataFolder((std::filesystem::temp_directory_path() / "navigation-speed").string());
		DeleteFolder(DataFolder());
		// The fixed seed gives the same boxes and the same first places in each run, so that
		// results can be compared.
		SeedRandom(1);
		StartNavigation(world);
		AddBox({0, -0.5f, 0}, {120, 1, 104});
		// Every tenth box is a house of 6 x 3 x 5, which makes 30 houses among 270 thin fences.
		for (int i = 0; i < 300; i++)
			AddBox(Anywhere() + Vec3{0, 1, 0}, i % 10 ? Vec3{RandomFloat(0.3f, 4), 2, 0.3f} : Vec3{6, 3, 5});
		AddSurface();
		world.Frame(0.02);
	}
	// Navigation ends here while the world still exists, since members are destroyed only after
	// this body.
	~Field() {
		EndNavigation();
		DeleteFolder(DataFolder());
	}

	void AddSurface() {
		surface = NewObject("Surface")->Add<NavSurface>();
		surface->size = {120, 20, 104};
		surface->kinds = {{.name = "Person"}, {.name = "Animal", .radius = 0.25f, .height = 0.8f}};
	}
	// Keeps 2 units from the edges of the ground, which reaches from -60 to 60 and from -52 to 52.
	static Vec3 Anywhere() { return {RandomFloat(-58, 58), 0, RandomFloat(-50, 50)}; }
	static void AddBox(Vec3 centre, Vec3 size) {
		const Ref<SceneObject> object = NewObject("Box");
		object->SetPosition(centre);
		object->Add<BoxCollider>()->size = size;
	}
};

// For comparison: as many objects that go straight on, through everything.
void ObjectsGliding(benchmark::State& state) {
	// No frame runs in the loop, so this is the bare cost of setting 300 positions.
	World world;
	std::vector<Ref<SceneObject>> objects;
	for (int i = 0; i < 300; i++)
		objects.push_back(NewObject("Object"));
	for (auto _ : state)
		for (const Ref<SceneObject>& object : objects)
			object->SetPosition(object->Position() + Vec3{0.03f, 0, 0.01f});
}
BENCHMARK(ObjectsGliding)->Unit(benchmark::kMillisecond);

void AgentsWalking(benchmark::State& state) {
	Field field;
	std::vector<Ref<NavAgent>> agents;
	for (int i = 0; i < 300; i++) {
		Vec3 place;
		FindNavPoint(Field::Anywhere(), 5, place);
		const Ref<SceneObject> object = NewObject("Agent");
		object->SetPosition(place);
		agents.push_back(object->Add<NavAgent>());
		agents.back()->kind = i % 3 ? "Person" : "Animal";
	}
	for (auto _ : state) {
		// Agents without a complete path to follow get a new goal before the frame, so the crowd
		// doesn't come to rest during the 3000 frames.
		for (const Ref<NavAgent>& agent : agents)
			if (!agent->HasDestination() || agent->HasArrived() || agent->IsPathPartial())
				agent->GoTo(Field::Anywhere());
		field.world.Frame(1 / 60.0);
	}
}
BENCHMARK(AgentsWalking)->Unit(benchmark::kMillisecond)->Iterations(3000);

void GroundMade(benchmark::State& state) {
	Field field;
	for (auto _ : state) {
		// Emptying the folder forces Build to make the ground anew. GroundReadAgain differs only
		// in leaving the folder as it is.
		DeleteFolder(DataFolder());
		Remove(field.surface);
		field.world.Frame(0.02);
		field.AddSurface();
		field.surface->Build();
	}
}
BENCHMARK(GroundMade)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(3);

void GroundReadAgain(benchmark::State& state) {
	Field field;
	for (auto _ : state) {
		Remove(field.surface);
		field.world.Frame(0.02);
		field.AddSurface();
		field.surface->Build();
	}
}
BENCHMARK(GroundReadAgain)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);

void ObstacleCut(benchmark::State& state) {
	Field field;
	const Ref<SceneObject> object = NewObject("Coop");
	const Ref<NavObstacle> obstacle = object->Add<NavObstacle>();
	obstacle->size = {2, 1, 2};
	for (auto _ : state) {
		// Each pass moves the obstacle once, so the time covers one move and the two frames after
		// it.
		object->SetPosition(Field::Anywhere());
		field.world.Frame(0.02);
		field.world.Frame(0.02);
	}
}
BENCHMARK(ObstacleCut)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(200);

}
