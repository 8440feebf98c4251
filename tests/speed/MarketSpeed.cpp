// Measures a frame with all pens full and thirty customers in the market, of whom some are always walking.

#include "engine/navigation/NavAgent.h"
#include "engine/render/Animator.h"
#include "engine/render/Model.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/CounterQueue.h"
#include "game/farm/checkout/FarmCounter.h"
#include "game/farm/checkout/FarmCounterManager.h"
#include "game/farm/market/CustomerRack.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/market/FarmCustomerManager.h"
#include "game/farm/milk/CraftedItemManager.h"
#include "game/security/SecurityGuardManager.h"
#include "game/security/ThiefController.h"
#include "game/security/ThiefManager.h"
#include "game/staff/EmployeeManager.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/Window.h"

#include <benchmark/benchmark.h>

// The place is the name of an object below "racks", next to the counter manager in the scene.
static Ref<CustomerRack> PlaceRack(const std::string& place) {
	const Ref<CustomerRack> rack = PlayedFarm::NewItem(CategoryName::Furniture, 5, 0)->Find<CustomerRack>();
	rack->OnSpawnInitialRack(FarmCounterManager::instance->Object()->Parent()->Child("racks/" + place));
	return rack;
}

// Ends only because each bottle placed lowers the number of remaining places.
static void Restock(const std::vector<Ref<CustomerRack>>& racks) {
	for (const Ref<CustomerRack>& rack : racks)
		while (rack->GetRemainingPlaceCount() > 0)
			rack->PlaceItemByEmployee(Spawn(CraftedItemManager::instance->GetPrefabByCustomerItemType(CustomerItemType::CowMilkBottle)));
}

// Unlocks and stocks everything, and waits until thirty customers are there.
static std::vector<Ref<CustomerRack>> FillMarket(PlayedFarm& farm) {
	constexpr int customers = 30;
	// Fixes the random numbers, so that runs can be compared.
	SeedRandom(1);
	const std::vector<Ref<CustomerRack>> racks = {PlaceRack("rack0"), PlaceRack("rack1"), PlaceRack("rack2")};
	const std::vector<Ref<FarmCounter>>& counters = FarmCounterManager::instance->countersData;
	for (const Ref<FarmCounter>& counter : counters) {
		counter->sign->Unlock();
		// Starts after the places that the queue already has. With three counters each queue grows
		// to 10 places, so that all thirty customers could line up.
		for (int place = counter->queue->Object()->ChildCount(); place < customers / int(counters.size()); place++) { // longer than in the game
			const Ref<SceneObject> point = NewObject("place", counter->queue->Object());
			// Sets the places in a zigzag, to keep the long queue compact: place 4 is at x = 0 and
			// z = 2.8, place 5 at x = -0.6 and z = 3.5.
			point->SetLocalPosition({-0.6f * float(place % 2), 0, 0.7f * float(place)});
			counter->queue->places.push_back({point, none});
		}
	}
	const Ref<FarmCustomerManager> manager = FarmCustomerManager::instance;
	manager->appproxCustomerSpawnDelay = manager->retryDelay = 0.5f;
	Restock(racks);
	farm.RunUntil([&] { return int(manager->activeCustomers.size()) >= customers; }, 120);
	return racks;
}

static void MeasureMarket(benchmark::State& state, World& world, const std::vector<Ref<CustomerRack>>& racks) {
	const std::vector<Ref<FarmCounter>> counters = FarmCounterManager::instance->countersData;
	int frame = 0;
	for (auto _ : state) {
		world.Frame(0.02);
		// Every half second of the game one counter serves, in turn: with three of them, frame 25
		// takes number 1, frame 50 number 2 and frame 75 number 0. This and the restocking keep
		// customers moving, but don't count as frame time.
		if (++frame % 25 == 0) {
			state.PauseTiming();
			counters[std::size_t(frame / 25) % counters.size()]->OnCashierInteract();
			Restock(racks);
			state.ResumeTiming();
		}
	}
	state.counters["customers"] = double(FarmCustomerManager::instance->activeCustomers.size());
}

static void RunMarket(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm farm(world, "full-farm"); // every pen is full, too
	// The market is filled before MeasureMarket() is entered, so filling isn't measured.
	MeasureMarket(state, world, FillMarket(farm));
}
BENCHMARK(RunMarket)->Unit(benchmark::kMillisecond)->Iterations(2000);

// Fills all workplaces, and adds four thieves who can't be caught.
static void AddPeople() {
	// Call it after the signs are unlocked. It goes by the workplaces listed for each department,
	// not by what the player could afford.
	const Ref<EmployeeManager> staff = EmployeeManager::instance;
	for (int department = 0; department < int(staff->departments.size()); department++)
		for (int place = 0; place < int(staff->departments[std::size_t(department)]->departmentsWorkPlaces.size()); place++)
			staff->SpawnNewEmployee(department, 0, place, 1000);
	const Ref<ThiefManager> thieves = ThiefManager::instance;
	// Sets the state of a running robbery by hand. The time left is far longer than the benchmark,
	// so the robbery doesn't run out during it.
	thieves->initialized = thieves->robberyActive = true;
	thieves->robberyTimeRemaining = 1e6f;
	// Each thief uses the spawn point with his own index, so there must be at least as many points
	// as thieves. The huge health keeps the chase going.
	for (std::size_t i = 0; i < thieves->avlThieves.size(); i++)
		Spawn(thieves->avlThieves[i], thieves->thiefSpawnPoints[i]->Position())->Find<ThiefController>()->maxHealth = 1e9f;
	// Has to come last, when there are thieves to assign.
	SecurityGuardManager::instance->AssignNearestThiefToGuard();
}

// Fills the market, and adds workers at all workplaces, thieves, and guards who chase them.
static std::vector<Ref<CustomerRack>> FillFarm(PlayedFarm& farm) {
	const std::vector<Ref<CustomerRack>> racks = FillMarket(farm);
	// FillMarket() has already unlocked the counters, so those signs are skipped.
	for (const Ref<UnlockSign>& sign : Scene()->FindAllBelow<UnlockSign>())
		if (!sign->isUnlocked)
			sign->Unlock();
	AddPeople();
	// Gives workers, thieves and guards time to get under way before anything is measured.
	farm.Run(40);
	return racks;
}

static void RunEverybody(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm farm(world, "full-farm");
	const std::vector<Ref<CustomerRack>> racks = FillFarm(farm);
	MeasureMarket(state, world, racks);
	state.counters["workers"] = EmployeeManager::instance->GetSpawnedEmployeeCount();
	state.counters["thieves"] = ThiefManager::instance->ActiveThiefCount();
}
BENCHMARK(RunEverybody)->Unit(benchmark::kMillisecond)->Iterations(2000);

// Measures drawing the market from the yard at 1280 x 720, with people and animals visible or hidden.
static void DrawEverybody(benchmark::State& state, bool areSeen) {
	OpenWindow();
	World world(PROJECT "/content");
	StartRendering(world, 1280, 720);
	PlayedFarm farm(world, "full-farm");
	// Drawing is off while the farm fills up, which takes far more frames than the 150 measured
	// ones.
	world.isDrawn = false;
	FillFarm(farm);
	farm.Look(10.5f, 20, 3, 125);
	// Hides only what has both a model and a NavAgent, that is, people and animals that can walk.
	// Other animated things are drawn in both variants.
	for (const Ref<Animator>& animator : Scene()->FindAllBelow<Animator>())
		if (const Ref<Model> model = animator->Find<Model>(); model && animator->Find<NavAgent>())
			model->Enable(areSeen);
	world.isDrawn = true;
	// Draws for a moment before measuring, so that the first frames after the change don't count.
	farm.Run(0.6f);
	DrawFrames(state, world, 0.02);
	EndRendering();
}
// Uses real time, because waiting for the graphics card takes no processor time. The two variants
// differ only in what is visible, so the difference between them is the cost of drawing people and
// animals.
BENCHMARK_CAPTURE(DrawEverybody, Nobody, false)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(150);
BENCHMARK_CAPTURE(DrawEverybody, Everybody, true)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(150);
