/*
 * Times saving and loading through PlayServicesManager with 5,000 to 100,000 items. SavedGame
 * fills a store and saves it once in a temporary folder. Save then repeats the writing, while
 * ReadBack loads the data again and counts the items.
 */
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/shell/save/PlayServicesManager.h"

#include <benchmark/benchmark.h>

#include <filesystem>

// Measures writing a game with many saved items to the disk, and reading it as the next start does.
namespace {

struct SavedGame {
	World world;
	Ref<PlayServicesManager> store;

	// The folder must be set and emptied before the store exists, so that nothing from an earlier
	// run is found. The save at the end gives ReadBack something to load.
	explicit SavedGame(int count) {
		SetDataFolder((std::filesystem::temp_directory_path() / "save-speed").string());
		DeleteFolder(DataFolder());
		store = NewObject("Store")->Add<PlayServicesManager>();
		const Shared<PurchasedItemsData> items = New<PurchasedItemsData>();
		for (int i = 0; i < count; i++) {
			const Shared<ItemSavingProps> item = New<ItemSavingProps>();
			item->itemUniqueId = i;
			item->itemPosition = {0.1f * float(i), 0, 1.0f / float(i + 1)};
			items->savedItems.push_back(item);
		}
		store->AddFileInGameData("PurchasedItems", items);
		store->SaveAllData(false);
	}
	~SavedGame() { DeleteFolder(DataFolder()); }
};

void Save(benchmark::State& state) {
	const SavedGame game(int(state.range(0)));
	for (auto _ : state)
		game.store->SaveAllData(false);
	state.SetComplexityN(state.range(0));
}

void ReadBack(benchmark::State& state) {
	const SavedGame game(int(state.range(0)));
	std::size_t count = 0;
	for (auto _ : state) {
		game.store->InitializeGameData();
		count = game.store->FetchData<PurchasedItemsData>("PurchasedItems")->savedItems.size();
	}
	// Checks the last reading only, outside the timed loop, so that a failed load isn't reported
	// as a fast one.
	if (count != std::size_t(state.range(0)))
		state.SkipWithError("items are missing");
	state.SetComplexityN(state.range(0));
}

}

// The three sizes let the library fit a time per item, using the N that each function sets.
BENCHMARK(Save)->Arg(5000)->Arg(25000)->Arg(100000)->Complexity(benchmark::oN)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadBack)->Arg(5000)->Arg(25000)->Arg(100000)->Complexity(benchmark::oN)->Unit(benchmark::kMillisecond);
