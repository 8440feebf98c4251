// Measures the cafe with four tables, two burger machines, a grill and all workers hired.

#include "engine/core/Lists.h"
#include "game/cafe/business/CafeFurniture.h"
#include "game/cafe/business/CafeMachineItemDeliveryRack.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/business/CafeSavableData.h"
#include "game/cafe/machines/BurgerMachine.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/cafe/machines/GrillMachine.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/cafe/service/CafeTray.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/Foreman.h"
#include "tests/speed/LongRun.h"

#include <benchmark/benchmark.h>

// Fills the machines, and checks that every piece of food is in a machine or a crate, on a tray, or eaten.
class Pantry {
public:
	// Needs CafeManager::instance, so a PlayedFarm has to exist first. Food that is already in the
	// cafe goes into filled at the end, so that Missing() starts at 0.
	Pantry() {
		PutDown(3, 0, {4.3f, 0.14f, -4.35f});
		PutDown(2, 5, {-4.4f, 0.14f, 3.55f});
		PutDown(2, 6, {4.4f, 0.14f, 3.55f});
		for (const auto& [department, places] : {std::pair{11, 1}, {12, 2}, {13, 2}})
			for (int place = 0; place < places; place++)
				EmployeeManager::instance->SpawnNewEmployee(department, 1, place, 1'000'000);
		filled = There();
	}

	// Refills only empty containers of machines that nobody has reserved. Those for cooked patties
	// are left out, since Kind() counts cooked patties as raw ones, which are filled in elsewhere.
	void FillUp() {
		for (const Ref<CafeMachine>& machine : CafeManager::instance->Furniture<CafeMachine>())
			for (const Ref<CafeMachineContainer>& container : machine->machineContainers)
				if (container->Count() == 0 && container->ingredient != IngredientType::CookedPatty && !machine->IsReserved()) {
					container->Fill(12);
					// Adds what the container really holds, not 12, so a smaller container doesn't
					// make food seem lost. It was empty before, so Count() is just the amount
					// added.
					filled[Kind(container->ingredient)] += container->Count();
				}
	}
	// Takes a tray that was there at the last call and is gone now as eaten. Call it after each
	// frame: a tray that comes and goes between two calls would never be counted as eaten.
	void Look() {
		const std::vector<Ref<CafeTray>>& now = CafeManager::instance->trays;
		for (const auto& [tray, recipe] : trays)
			if (!Contains(now, tray))
				AddRecipe(eaten, recipe);
		trays.clear();
		for (const Ref<CafeTray>& tray : now)
			trays.push_back({tray, tray->recipeId});
	}
	// Call Look() after the last frame first, or a tray that has just gone counts as missing.
	// Kinds don't offset each other: with 24 pieces filled, 10 there and 13 eaten, one is missing,
	// and one too many of another kind makes the result 2.
	int Missing() const { // pieces of food that are missing or too many
		std::map<int, int> left = filled;
		for (const auto& [kind, count] : There())
			left[kind] -= count;
		for (const auto& [kind, count] : eaten)
			left[kind] -= count;
		int all = 0;
		for (const auto& [kind, count] : left)
			all += std::abs(count);
		return all;
	}

private:
	using Food = std::map<int, int>;

	// The place is relative to the cafe, so it is turned with the cafe before the cafe's position
	// is added. The saved properties are set before OnSpawnSavedItem(), as for an item that comes
	// from a save.
	static void PutDown(int kind, int id, Vec3 place) {
		const Ref<ItemPickandPlace> item = PlayedFarm::NewItem(CategoryName::Furniture, kind, id);
		const Ref<SceneObject> cafe = CafeManager::instance->Object();
		item->itemsSavingProps->itemPosition = cafe->Position() + cafe->Rotation() * place;
		item->itemsSavingProps->itemRotation = cafe->Rotation();
		item->itemsSavingProps->isPlacedRight = true;
		item->Find<IRuntimeSpawn>()->OnSpawnSavedItem({});
	}
	// Frying must not change the sums: 12 raw patties of which 5 get cooked still count as 7 + 5 =
	// 12.
	static int Kind(IngredientType type) { return int(type == IngredientType::CookedPatty ? IngredientType::RawPatty : type); }
	static void AddRecipe(Food& food, int recipe) {
		for (const IngredientType ingredient : CafeManager::instance->RecipeOf(recipe).requiredIngredients)
			food[Kind(ingredient)]++;
	}
	// A tray counts with the whole recipe as soon as it is in the manager's list, whatever lies on
	// it.
	static Food There() {
		Food food;
		for (const Ref<CafeMachine>& machine : CafeManager::instance->Furniture<CafeMachine>())
			for (const Ref<CafeMachineContainer>& container : machine->machineContainers)
				food[Kind(container->ingredient)] += container->Count();
		for (const Ref<CafeTray>& tray : CafeManager::instance->trays)
			AddRecipe(food, tray->recipeId);
		for (const Ref<CafeMachineItemDeliveryRack>& crate : Scene()->FindAllBelow<CafeMachineItemDeliveryRack>())
			food[Kind(crate->Ingredient())] += crate->productsContaienr->ChildCount();
		return food;
	}

	Food filled, eaten;
	// The trays of the last Look(), each with its recipe id, which is then at hand when the tray
	// has gone.
	std::vector<std::pair<Ref<CafeTray>, int>> trays;
};

// Measures a frame without its drawing.
static void RunCafe(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "cafe", "maps/beach");
	Pantry pantry;
	CafeCustomerManager::instance->appproxCustomerSpawnDelay = 5;
	// Lets the cafe get busy before the measurement. Nothing is refilled afterwards, during 3000
	// frames of 0.02 s, which are one minute of the game.
	for (int second = 0; second < 90; second++) {
		game.Run(1);
		pantry.FillUp();
	}
	std::size_t guests = 0;
	MeasureFrames(state, world, [&guests] { guests = std::max(guests, CafeCustomerManager::instance->activeCustomers.size()); });
	state.counters["guests"] = double(guests);
}
BENCHMARK(RunCafe)->Unit(benchmark::kMillisecond)->Iterations(3000);

// Plays for hours. Counts the guests served in each, and the food that got lost.
static void SellBurgersForHours(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm game(world, "cafe", "maps/beach");
	Pantry pantry;
	Foreman foreman;
	const CafeSavableData& books = *CafeManager::instance->cafeSaveableData;
	for (auto _ : state) {
		const int before = books.totalServedCustomers;
		// 72000 frames of 0.05 s make one hour for each iteration, so three iterations play three
		// hours.
		for (int frame = 0; frame < 3600 * 20; frame++) {
			world.Frame(0.05);
			pantry.Look();
			// Twenty frames are one second, the interval in which Foreman counts.
			if (frame % 20 == 0) {
				pantry.FillUp();
				foreman.Look();
			}
		}
		// The number of the hour comes from the number of counters so far, so no other counter may
		// be set before this loop ends.
		state.counters["hour " + std::to_string(state.counters.size() + 1)] = books.totalServedCustomers - before;
	}
	state.counters["missing food"] = pantry.Missing();
	state.counters["on the spot"] = foreman.onTheSpot;
	state.counters["idle"] = foreman.idle;
	state.counters["MB"] = Megabytes();
}
BENCHMARK(SellBurgersForHours)->Unit(benchmark::kSecond)->Iterations(3);
