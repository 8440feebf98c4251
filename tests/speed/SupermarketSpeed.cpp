// Measures the supermarket at its fullest: eleven filled racks, shoppers at both tills, all its staff, and thieves chased by three guards.

#include "engine/Rooms.h"
#include "engine/core/World.h"
#include "engine/render/drawing/Renderer.h"
#include "game/business/UnlockSign.h"
#include "game/business/cars/VisitorCar.h"
#include "game/business/customers/Arrivals.h"
#include "game/business/customers/Customers.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/logistics/barn/StoreRackShelf.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/motel/store/SuperStoreManager.h"
#include "game/security/ThiefManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/Employee.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/LongRun.h"
#include "tests/speed/Window.h"

#include <benchmark/benchmark.h>

// Places a rack of a kind, and fills it with its goods: fruit, groceries or cool things.
static void FillRack(Ref<SceneObject> place, int kind) {
	const Ref<ItemDatabase> entry = GameManager::instance->GetItem(CategoryName::Packaging, 0, kind);
	const Ref<StoreRack> rack = Spawn(entry->itemPrefab)->Find<StoreRack>();
	rack->Object()->Activate();
	rack->BecomeItem(*entry);
	rack->UpdateItemSavingData(NewItemRecord(*entry, false));
	rack->OnSpawnInitialRack(place);
	const Ref<ItemDatabase> goods = GameManager::instance->GetItem(CategoryName::Food, kind, 0);
	for (int i = 0; const Ref<StoreRackShelf> shelf = rack->StoreShelf(i); i++)
		for (int free; (free = shelf->GetEmptyPlacerPointIndex()) >= 0;) {
			SuperStoreItems item;
			item.catId = int(CategoryName::Food);
			item.subCatId = kind;
			const Ref<SceneObject> unit = SuperStoreManager::SpawnItem(item);
			unit->PutUnder(shelf->GetShelfItemPlacerPoint(free));
			unit->SetLocalPosition({});
			shelf->AddItemToShelf(free, unit, goods);
		}
}

// Fills the shop. Shoppers appear at its door, since walking there would take many frames, which are slow with drawing.
static void FillShop(PlayedFarm& game, float seconds) {
	const Ref<SuperStoreManager> store = SuperStoreManager::instance;
	for (const std::vector<Upgrade>* const parts : {&store->posCounters, &store->superStoreExpension})
		for (const Upgrade& part : *parts)
			if (!part.sign->isUnlocked)
				part.sign->Unlock();
	for (int place = 0; place < 11; place++)
		if (const Ref<SceneObject> point = store->Object()->Child(Format("racks/rackPlace{0}", place)); place != 4) // this place has a rack already
			FillRack(point, place % 3);
	for (const int department : {0, 4, 5}) // cashiers, restockers, guards
		while (EmployeeManager::instance->CanPurchaseEmployee(department))
			EmployeeManager::instance->SpawnPermanentEmployee(department);
	store->arrivals->appproxCustomerSpawnDelay = 0.5;
	store->arrivals->customerSpawnPoints = {store->Object()->Child("superMarketDoor")};
	PlayerDataManager::instance->playerData->playerCoin = 50000;
	ThiefManager::instance->InitializeThiefManager();
	ThiefManager::instance->StartRobbery();
	game.Run(seconds);
}

// Measures a frame without its drawing.
static void RunSupermarket(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "beach-shop", "maps/beach");
	FillShop(game, 20);
	std::size_t shoppers = 0;
	int thieves = 0;
	MeasureFrames(state, world, [&] {
		shoppers = std::max(shoppers, Scene()->FindAllBelow<Customers>().size());
		thieves = std::max(thieves, ThiefManager::instance->ActiveThiefCount());
	});
	state.counters["shoppers"] = double(shoppers);
	state.counters["thieves"] = thieves;
}
BENCHMARK(RunSupermarket)->Unit(benchmark::kMillisecond)->Iterations(1500);

// Measures drawing the shop as a player who comes in sees it, with and without shoppers.
static void DrawSupermarket(benchmark::State& state, bool isEmpty) {
	OpenWindow();
	World world(PROJECT "/content");
	StartAnimation(world);
	StartRendering(world, 1280, 720);
	{
		PlayedFarm game(world, "beach-shop", "maps/beach");
		FillShop(game, 6);
		game.Look(33, -22, 8, 150);
		if (isEmpty)
			for (const Ref<Customers>& person : Scene()->FindAllBelow<Customers>())
				person->Object()->Deactivate();
		game.Run(0.5f);
		DrawFrames(state, world, 0.001);
	}
	EndRendering();
}
BENCHMARK_CAPTURE(DrawSupermarket, Empty, true)->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK_CAPTURE(DrawSupermarket, Full, false)->Unit(benchmark::kMillisecond)->Iterations(20);

// Counts products that the books list but that aren't in their place, and products on racks that the books don't list.
static int CountFaultsInBooks() {
	const Ref<SuperStoreManager> store = SuperStoreManager::instance;
	int onRacks = 0, faults = 0;
	for (const Ref<StoreRack>& rack : store->storeRacks)
		onRacks += rack->placedItemsCount;
	for (const Shared<SuperStoreItems>& item : store->storeData->placedItems) {
		const Ref<StoreRack> rack = store->GetRack(item->rackId);
		faults += !rack || !rack->GetItemInShelf(item->shelfId, item->rackPlaceId);
	}
	return faults + std::abs(onRacks - int(store->storeData->placedItems.size()));
}

// Plays for hours in which cashiers sell what restockers bring, and counts the shoppers served in each. If they get fewer,
// something got stuck.
static void SellFoodForHours(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "beach-shop", "maps/beach");
	for (const int department : {0, 4})
		while (EmployeeManager::instance->CanPurchaseEmployee(department))
			EmployeeManager::instance->SpawnPermanentEmployee(department);
	const Ref<SuperStoreManager> store = SuperStoreManager::instance;
	const Ref<BoxManager> boxes = BoxManager::instance;
	int faults = 0;
	for (auto _ : state) {
		const int before = store->storeData->servedCustomerCount;
		for (int minute = 0; minute < 60; minute++) {
			if (boxes->spawnedBoxes.size() < 4)
				for (int fruit = 0; fruit < 4; fruit++)
					boxes->StartSpawnBoxes({{GameManager::instance->GetItem(CategoryName::Food, 0, fruit), 1}});
			for (int frame = 0; frame < 60 * 20; frame++)
				world.Frame(0.05);
			faults += CountFaultsInBooks();
		}
		state.counters["hour " + std::to_string(state.counters.size() + 1)] = store->storeData->servedCustomerCount - before;
	}
	state.counters["faults"] = faults;
	state.counters["MB"] = Megabytes();
}
BENCHMARK(SellFoodForHours)->Unit(benchmark::kSecond)->Iterations(3);
