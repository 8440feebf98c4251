// Measures drawing the yard at 1280 x 720, with shadows. The reference draws the same without what makes it fast:
// simpler meshes for distant things, and shadows that are kept from frame to frame.

#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Curtain.h"
#include "engine/render/Model.h"
#include "engine/render/drawing/Renderer.h"
#include "tests/speed/Window.h"

#include <benchmark/benchmark.h>

// Adds people and animals who walk on the spot, in rows in front of the camera. Some of them are very far away.
static void GatherCrowd(Vec3 eye, float turn, int count) {
	const char* const models[] = {"customerLady", "customerFather", "workerPoultry", "cow", "customerGrandma", "thief2", "workerGuard", "hen", "customerTeen", "goat"};
	for (int i = 0; i < count; i++) {
		const Ref<SceneObject> somebody = NewObject("Somebody");
		const float ahead = 4 + float(i / 6) * 2.5f, aside = (float(i % 6) - 2.5f) * (0.8f + ahead * 0.1f);
		const Quat view = Quat::FromAngles({0, turn, 0});
		somebody->SetPosition(Vec3{eye.x, 0, eye.z} + view * Vec3{aside, 0, ahead});
		somebody->Add<Model>()->Show(models[i % 10]);
		somebody->Add<ClipPlayer>()->Play("walk");
	}
}

static void DrawYard(benchmark::State& state, Vec3 eye, Vec3 turn, float fieldOfView, bool isPlain, int people = 0) {
	OpenWindow();
	World world(PROJECT "/content");
	StartAnimation(world);
	StartRendering(world, 1280, 720);
	GoToScene("Yard");
	world.Frame(0.02);
	const Ref<Camera> camera = Camera::Current();
	camera->Object()->SetPosition(eye);
	camera->Object()->SetRotation(Quat::FromAngles(turn));
	camera->fieldOfView = fieldOfView;
	GatherCrowd(eye, turn.y, people);
	Renderer::isPlain = isPlain;
	for (int i = 0; i < 30; i++) // until everything is loaded and at rest
		world.Frame(0.02);

	DrawFrames(state, world, 0.02);
	Renderer::isPlain = false;
	EndRendering();
}

#define VIEW(name, ...) \
	BENCHMARK_CAPTURE(DrawYard, name##Reference, __VA_ARGS__, true)->Unit(benchmark::kMillisecond)->UseRealTime(); \
	BENCHMARK_CAPTURE(DrawYard, name, __VA_ARGS__, false)->Unit(benchmark::kMillisecond)->UseRealTime();

VIEW(Barrel, {0, 1.65f, 1.5f}, {9.5f, 172, 0}, 56)
VIEW(Pen, {1.3f, 0.75f, -8.6f}, {2, 163, 0}, 50)
VIEW(Market, {6.3f, 1.65f, -2.9f}, {3, 123, 0}, 60)
BENCHMARK_CAPTURE(DrawYard, MarketWithCrowd, {6.3f, 1.65f, -2.9f}, {3, 123, 0}, 60, false, 60)->Unit(benchmark::kMillisecond)->UseRealTime();

// Measures the first frame of a scene: all at once, or behind a loading screen, which must go on moving.
static void FirstFrame(benchmark::State& state, bool hasCurtain) {
	OpenWindow();
	World world(PROJECT "/content");
	StartAnimation(world);
	StartRendering(world, 1280, 720);
	if (hasCurtain)
		NewObject("Curtain", SurvivingObjects())->Add<Curtain>();
	for (auto _ : state) {
		state.PauseTiming();
		GoToScene("Yard");
		world.Frame(0.02);
		state.ResumeTiming();
		world.Frame(0.02);
		glFinish();
	}
	EndRendering();
}
BENCHMARK_CAPTURE(FirstFrame, Open, false)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
BENCHMARK_CAPTURE(FirstFrame, BehindCurtain, true)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
