// Measures the widgets in each frame, without the drawing itself, and for comparison a frame without widgets.

#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/ui/Widgets.h"
#include "game/business/StoreShortcut.h"
#include "game/player/interaction/EnvInteract.h"

#include <benchmark/benchmark.h>

// Spawns the screens below one canvas and times whole world frames. With isChanging, the time also
// includes writing a new text into each label.
static void RunScreens(benchmark::State& state, std::initializer_list<const char*> screens, bool isChanging) {
	World world("content");
	StartInput(world, 1280, 720);
	StartWidgets(world);
	const Ref<SceneObject> top = NewObject("top");
	top->Add<Canvas>();
	top->Add<Rect>();
	for (const char* screen : screens)
		Spawn(Template(screen), top);
	for (const Ref<EnvInteract>& touch : top->FindAllBelow<EnvInteract>()) // these two classes need the rest of the game
		touch->Disable();
	for (const Ref<StoreShortcut>& shortcut : top->FindAllBelow<StoreShortcut>())
		shortcut->Disable();
	// This frame isn't timed, so the work of showing the screens for the first time stays out of
	// the result.
	world.Frame(0.02);
	const std::vector<Ref<Label>> labels = top->FindAllBelow<Label>();
	// Counts on across frames, so no label keeps its text: with 10 labels the first gets 0, then
	// 10, then 20.
	int number = 0;
	for (auto _ : state) {
		if (isChanging)
			for (const Ref<Label>& label : labels)
				label->text = ToText(number++);
		world.Frame(0.02);
	}
	EndWidgets();
}

// Even without screens the canvas is there, so the difference to hud is the cost of the screens
// themselves.
BENCHMARK_CAPTURE(RunScreens, nothing, {}, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RunScreens, hud, {"screens/Hud", "screens/Balances", "screens/Objective"}, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(RunScreens, hudAllTextsChanging, {"screens/Hud", "screens/Balances", "screens/Objective"}, true)->Unit(benchmark::kMicrosecond);
