// Measures opening the computer's store on the farm, with 300 items in the catalogue: the game's own work
// and the layout of the next two frames, without the drawing itself.

#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/store/StoreItemUIBase.h"
#include "game/ui/UIController.h"
#include "tests/PlayedGame.h"

#include <benchmark/benchmark.h>

static void OpenStore(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedGame game(world);
	game.RunUntil([] { return GameManager::instance && GameManager::instance->isDataLoaded; });
	for (auto& [category, content] : GameManager::instance->itemCategories)
		for (auto& [id, page] : content.subCategories) {
			const std::vector<Ref<ItemDatabase>> items = page.items;
			for (int i = 1; i < 10; i++)
				page.items.insert(page.items.end(), items.begin(), items.end());
		}
	game.Begin();
	state.counters["cards"] = double(world.scene->FindAllBelow<StoreItemUIBase>().size());
	for (auto _ : state) {
		UIController::instance->OnInteractWithComputer();
		world.Frame(0.02);
		world.Frame(0.02);
		state.PauseTiming();
		if (!UIController::instance->storeSubCatsParent->IsActiveInScene())
			state.SkipWithError("the store is closed");
		UIController::instance->OnClosePCPanel();
		world.Frame(0.02);
		state.ResumeTiming();
	}
}
BENCHMARK(OpenStore)->Unit(benchmark::kMillisecond);
