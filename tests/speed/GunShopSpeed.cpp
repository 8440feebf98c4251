// Measures a busy gun shop with all racks full, without its drawing, and plays long days there to find faults.

#include "game/gunshop/counters/GunShopCounterManager.h"
#include "game/gunshop/counters/GunShopCustomerManager.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/GunRepairFurniture.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/gunshop/shop/GunShopRack.h"
#include "game/gunshop/shop/GunShopRackShelf.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/LongDay.h"

#include <benchmark/benchmark.h>

#include <algorithm>

// Fills only free places, so it can be repeated to replace what was sold. An empty rack gets 3 x
// 12 = 36 toys, and the three racks of these benchmarks hold 108. A shelf with fewer than 12
// places makes at() throw.
static void FillShelves(const Ref<GunShopRack>& rack) {
	for (int shelf = 0; shelf < 3; shelf++)
		for (int place = 0; place < 12; place++) {
			const Ref<GunShopRackShelf> on = rack->shelves[std::size_t(shelf)];
			if (on->itemPlacerContainers[0].itemPlacers.at(std::size_t(place)).placedItemProps)
				continue;
			const Shared<GunShopitem> toy = New<GunShopitem>();
			toy->catId = int(CategoryName::Furniture);
			toy->rackId = rack->Id();
			toy->rackShelfId = shelf;
			toy->rackShelfPlaceId = place;
			toy->sellingPrice = 14;
			// The shelf and the manager get the same record, not two copies, so both refer to one
			// toy.
			on->PlaceSavedItemsOnRackShelf(toy);
			GunShopManager::instance->OnAddItem(toy);
		}
}

// Sets the saved properties before OnSpawnSavedItem(), and fills the shelves only after it, when
// the rack is in place. The racks stand in a row, so only z differs.
static void AddRack(float z) {
	const Ref<GunShopRack> rack = PlayedFarm::NewItem(CategoryName::Furniture, 1, 0).As<GunShopRack>();
	rack->itemsSavingProps->isPlacedRight = true;
	rack->itemsSavingProps->itemPosition = {-14.35f, 0, z};
	rack->itemsSavingProps->itemRotation = Quat::FromAngles({0, 90, 0});
	rack->OnSpawnSavedItem({});
	FillShelves(rack);
}

static void RunGunShop(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "", "maps/gunshop");
	for (const float z : {-7.9f, -5.55f, -3.2f})
		AddRack(z);
	GunShopCounterManager::instance->AddUnlockGunShopCounter(0);
	GunShopCustomerManager::instance->appproxCustomerSpawnDelay = 2;
	GunShopCustomerManager::instance->Open(true);
	game.Run(15); // until customers are on their way
	// The shelves aren't refilled here: 1000 frames of 0.02 s are just 20 seconds of the game.
	for (auto _ : state)
		world.Frame(0.02);
	state.counters["customers"] = double(GunShopCustomerManager::instance->activeCustomers.size());
}
BENCHMARK(RunGunShop)->Unit(benchmark::kMillisecond)->Iterations(1000);

// Does the player's part for the workers: fills the racks, and lays the next broken toy on the repair table.
static void HelpOut() {
	for (const Ref<GunShopRack>& rack : GunShopManager::instance->gunShopRacks)
		FillShelves(rack);
	const Ref<GunRepairFurniture> table = GunsManager::instance->repairTables.at(0);
	// The list may have empty entries, so each is checked before use.
	const auto broken = std::ranges::find_if(GunsManager::instance->assembleGuns, [](const Ref<AssembleGun>& gun) { return gun && gun->isGunPickable && !gun->isGunPrepared; });
	// Leaves a toy alone that is already on the table. LongDay calls this once a minute, so at
	// most one toy a minute gets there.
	if (table->gunNeedToRepair || broken == GunsManager::instance->assembleGuns.end())
		return;
	// The saved order has to move along with the toy, or the books would still name the old place
	// and table.
	table->SpawnSavedGun(*broken);
	(*broken)->orderSaveableData->MoveTo(GunPlaceArea::ConfigurationTable);
	(*broken)->orderSaveableData->repairTableId = table->Id();
}

// The sum also falls when an order leaves the list. That does no harm, since Ledger reacts only to
// a rise.
static int CountRepairedParts() {
	int count = 0;
	for (const Shared<OrderSaveableData>& order : GunsManager::instance->customersOrderSaveableData->orderSaveableData)
		count += int(std::ranges::count_if(order->gunPartSaveableData, [](const Shared<GunPartSaveableData>& part) { return !part->IsBroken(); }));
	return count;
}

static void ADayInTheGunShop(benchmark::State& state) {
	for (auto _ : state) {
		World world(PROJECT "/content");
		PlayedFarm game(world, "gunsmith", "maps/gunshop");
		for (const float z : {-7.9f, -5.55f, -3.2f})
			AddRack(z);
		GunShopManager::instance->Open(true);
		LongDay day;
		// Ledger needs numbers that rise, so the sizes of shrinking lists are negated: a sale that
		// takes the toys from 108 to 107 changes -108 to -107.
		day.causes = {
			{"toys sold", [] { return -int(GunShopManager::instance->gunShopSaveableData->placedItems.size()); }},
			{"repaired toys fetched", [] { return -int(GunsManager::instance->customersOrderSaveableData->orderSaveableData.size()); }},
			{"spare parts", CountRepairedParts},
		};
		day.everyMinute = HelpOut;
		day.Play(state, world);
	}
}
// LongDay::Play() reads the hours from the argument. It needs at least one, as it notes the memory
// after 30 minutes to compare with the end.
BENCHMARK(ADayInTheGunShop)->ArgName("hours")->Arg(1)->Arg(24)->Unit(benchmark::kSecond)->Iterations(1);
