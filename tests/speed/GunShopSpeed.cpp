// What a frame costs in a busy gun shop, without its drawing: all racks full, both queues long.

#include "game/gunshop/counters/GunShopCounterManager.h"
#include "game/gunshop/counters/GunShopCustomerManager.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/gunshop/shop/GunShopRack.h"
#include "tests/PlayedFarm.h"

#include <benchmark/benchmark.h>

static void FillRack(float z) {
	const Ref<GunShopRack> rack = PlayedFarm::NewItem(CategoryName::Furniture, 1, 0).As<GunShopRack>();
	rack->itemsSavingProps->isPlacedRight = true;
	rack->itemsSavingProps->itemPosition = {-14.35f, 0, z};
	rack->itemsSavingProps->itemRotation = Quat::FromAngles({0, 90, 0});
	rack->OnSpawnSavedItem({});
	for (int shelf = 0; shelf < 3; shelf++)
		for (int place = 0; place < 12; place++) {
			const Shared<GunShopitem> toy = New<GunShopitem>();
			toy->catId = int(CategoryName::Furniture);
			toy->rackId = rack->Id();
			toy->rackShelfId = shelf;
			toy->rackShelfPlaceId = place;
			toy->sellingPrice = 14;
			rack->shelves[std::size_t(shelf)]->PlaceSavedItemsOnRackShelf(toy);
			GunShopManager::instance->OnAddItem(toy);
		}
}

static void RunGunShop(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "", "maps/gunshop");
	for (const float z : {-7.9f, -5.55f, -3.2f})
		FillRack(z);
	GunShopCounterManager::instance->AddUnlockGunShopCounter(0);
	GunShopCustomerManager::instance->appproxCustomerSpawnDelay = 2;
	GunShopCustomerManager::instance->Open(true);
	game.Run(15); // they are on their way
	for (auto _ : state)
		world.Frame(0.02);
	state.counters["customers"] = double(GunShopCustomerManager::instance->activeCustomers.size());
}
BENCHMARK(RunGunShop)->Unit(benchmark::kMillisecond)->Iterations(1000);
