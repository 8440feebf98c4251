// Measures a full motel: eight guests with their cars leave, new ones come, three cleaners work.

#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/render/drawing/Renderer.h"
#include "game/business/StoreShortcut.h"
#include "game/business/cars/VisitorCar.h"
#include "game/business/customers/Customers.h"
#include "game/business/grounds/PaintedSurface.h"
#include "game/motel/rooms/Room.h"
#include "game/motel/rooms/RoomManager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/tools/PaintBox.h"
#include "game/player/tools/PaintBrushTool.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/LongRun.h"
#include "tests/speed/Window.h"

#include <benchmark/benchmark.h>

// Measures a frame without its drawing.
static void RunMotel(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "beach-full", "maps/beach");
	game.Run(5);
	for (auto _ : state)
		world.Frame(0.02);
}
BENCHMARK(RunMotel)->Unit(benchmark::kMillisecond)->Iterations(1500);

// Measures the button to the store, which searches in each frame while the player stands in a room that isn't ready.
static void AskWhatComesNext(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "beach-motel", "maps/beach");
	game.Run(5);
	const Ref<Room> room = RoomManager::instance->rooms.back();
	room->record->status = BusinessStatus::NotReady;
	room->record->dustBinTrashCounter = room->trashContainer->ChildCount();
	room->record->mopTrashCounter = room->dustContainer->ChildCount();
	room->isPlayerInside = true;
	const Ref<StoreShortcut> shortcut = Scene()->FindBelow<StoreShortcut>();
	for (auto _ : state)
		if (!shortcut->NextPage())
			state.SkipWithError("it has nothing to tell");
}
BENCHMARK(AskWhatComesNext)->Unit(benchmark::kMicrosecond);

// Plays for hours with all workers hired, and counts the guests served in each. If they get fewer, something got stuck.
static void LetRoomsForHours(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "beach-full", "maps/beach");
	for (const int department : {1, 3}) // receptionists, cleaners
		while (EmployeeManager::instance->CanPurchaseEmployee(department))
			EmployeeManager::instance->SpawnPermanentEmployee(department);
	const Ref<RoomManager> motel = RoomManager::instance;
	for (auto _ : state) {
		const int before = motel->motelData->servedCustomers;
		for (int frame = 0; frame < 3600 * 20; frame++)
			world.Frame(0.05);
		state.counters["hour " + std::to_string(state.counters.size() + 1)] = motel->motelData->servedCustomers - before;
	}
	state.counters["cars"] = double(Scene()->FindAllBelow<VisitorCar>().size());
	state.counters["MB"] = Megabytes();
}
BENCHMARK(LetRoomsForHours)->Unit(benchmark::kSecond)->Iterations(3);

template<class T>
static void Remove() {
	for (const Ref<T>& one : Scene()->FindAllBelow<T>())
		one->Object()->Deactivate();
}

// Measures drawing the forecourt as an arriving player sees it, with and without people and cars.
static void DrawForecourt(benchmark::State& state, bool isEmpty) {
	OpenWindow();
	World world(PROJECT "/content");
	StartAnimation(world);
	StartRendering(world, 1280, 720);
	{
		PlayedFarm game(world, "beach-full", "maps/beach");
		game.Look(-22, -8, 8, 150);
		if (isEmpty) {
			Remove<Customers>();
			Remove<VisitorCar>();
			Remove<Employee>();
		}
		game.Run(0.5f);
		DrawFrames(state, world, 0.001);
	}
	EndRendering();
}
BENCHMARK_CAPTURE(DrawForecourt, Empty, true)->Unit(benchmark::kMillisecond)->Iterations(100);
BENCHMARK_CAPTURE(DrawForecourt, Full, false)->Unit(benchmark::kMillisecond)->Iterations(100);

// Paints all panels of a room, one in each frame, as when the player looks around with the brush. Measures the longest of these
// frames, and the same view while nothing changes. Drawing itself isn't measured, since it has threads of its own.
static void PaintRoom(benchmark::State& state) {
	OpenWindow();
	World world(PROJECT "/content");
	StartAnimation(world);
	StartRendering(world, 1280, 720);
	{
		PlayedFarm game(world, "beach-full", "maps/beach");
		game.Look(-13, -33, 5, 160);
		const Ref<Room> room = RoomManager::instance->rooms.at(0);
		ToolsManager::instance->SelectTool(GameController::instance->toolParent->Child("Paint Brush"));
		const auto frame = [&world] {
			const double begin = OwnMilliseconds();
			world.Frame(0.001);
			return OwnMilliseconds() - begin;
		};
		double longest = 0, still = 0;
		int painted = 0;
		for (auto _ : state) {
			for (int i = 0; i < 20; i++)
				still = std::max(still, frame());
			const int colour = 1 + painted % 2;
			for (const Ref<PaintedSurface>& surface : room->surfaces) {
				PaintBrushTool::Held()->SetPaintProperties(PaintBox::PaintOf({surface->mainCat, surface->subCategory, colour}), 30, surface->mainCat, surface->subCategory, colour);
				ToolsManager::instance->SetAutoUseButton(true);
				for (int panel = 0; panel < surface->PanelCount(); panel++) {
					const double begin = OwnMilliseconds();
					PlayerInteraction::instance->aimedAt = surface->Object()->Child(panel);
					surface->OnHoverItems();
					painted += surface->paints.at(std::size_t(panel)) == colour;
					longest = std::max(longest, OwnMilliseconds() - begin + frame());
				}
			}
		}
		state.counters["longest"] = longest;
		state.counters["still"] = still;
		state.counters["painted"] = painted;
	}
	EndRendering();
}
BENCHMARK(PaintRoom)->Unit(benchmark::kMillisecond)->Iterations(3);
