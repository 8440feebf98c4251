// Measures what animals cost, and looks for lost and stuck ones during hours of play.

#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/farm/animals/AnimalAI.h"
#include "game/farm/animals/AnimalBase.h"
#include "game/farm/animals/AnimalManager.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/pens/PensManager.h"
#include "game/farm/tanks/AnimalTank.h"
#include "tests/PlayedFarm.h"
#include "tests/speed/LongRun.h"

#include <benchmark/benchmark.h>

// Skips zones that aren't animal pens. Each animal in a pen needs an AnimalBase, since it is used
// without a test for none.
static void ForEachAnimal(auto work) {
	for (const Ref<PenZone>& zone : PensManager::instance->allPens)
		if (const Ref<AnimalPen> pen = zone.As<AnimalPen>())
			for (const Ref<SceneObject>& animal : pen->GetAnimalsInPen())
				work(*pen, *animal->Find<AnimalBase>());
}

// Adds animals beyond what the pens can hold.
static void AddAnimals(World& world, int count) {
	// Pens and kinds go round together by i % 6, so 26 animals give 5 each to pens 0 and 1, and 4
	// each to the others. A pen's limit rises before its new animal is registered, and a frame
	// passes after each, so that they don't all appear at the same time.
	for (int i = 0; i < count; i++) {
		const Ref<AnimalPen> pen = PensManager::instance->GetAnimalPen(i % 6);
		pen->maxAnimals++;
		const Ref<AnimalItemData> kind = GameManager::instance->GetItem(CategoryName::Animal, i % 6, 0).As<AnimalItemData>();
		const Ref<SceneObject> animal = Spawn(kind->itemPrefab, pen->spawnPoint->Position());
		AnimalManager::instance->RegisterAnimal(animal, kind);
		world.Frame(0.02);
	}
}

// Measures the average and the longest frame with every pen full, with up to 26 more animals and 500 things.
static void RunFullPens(benchmark::State& state) {
	World world(PROJECT "/content");
	PlayedFarm farm(world, "full-farm");
	AddAnimals(world, int(state.range(0)));
	// Lays the things out in rows of 50, with 2.2 between them. 500 things make 10 rows, from x =
	// -54 to 53.8 and from z = 22 to 41.8.
	for (int i = 0; i < state.range(1); i++) {
		const Ref<ItemPickandPlace> item = PlayedFarm::NewItem(CategoryName::Furniture, i % 2, 0);
		item->Object()->SetPosition({float(i % 50) * 2.2f - 54, 0, float(i / 50) * 2.2f + 22});
		item->SetDefaultValues();
		item->ResetDynamicItemColliders(true, true);
	}
	farm.Run(10);
	int animals = 0;
	ForEachAnimal([&](AnimalPen&, AnimalBase&) { animals++; });
	MeasureFrames(state, world);
	state.counters["animals"] = animals;
}
BENCHMARK(RunFullPens)->ArgNames({"more", "things"})->Args({0, 0})->Args({26, 0})->Args({26, 500})->Unit(benchmark::kMillisecond)->Iterations(3000);

// Plays for hours, with tanks that are always filled. Counts animals outside their pen or in a tank, and those that haven't
// moved for ten minutes without a reason.
static void HoursInThePens(benchmark::State& state) {
	constexpr int checksInAnHour = 60;
	constexpr float step = 0.1f, longestRest = 600;
	for (auto _ : state) {
		World world(PROJECT "/content");
		PlayedFarm farm(world, "full-farm");
		struct Seen { Vec3 place; double time; };
		std::map<int, Seen> seen;
		int outside = 0, inTanks = 0, stuck = 0, animals = 0;
		double early = 0;
		for (int check = 0; check < state.range(0) * checksInAnHour; check++) {
			// About 600 frames of 0.1 seconds, or one minute of play, pass before each check.
			for (float time = 0; time < 3600.0f / checksInAnHour; time += step)
				world.Frame(step);
			FillTanks();
			// Starts again at each check, so the counter shows the animals of the last one. The
			// other three add up over all checks: an animal that is outside for 5 checks counts as
			// 5.
			animals = 0;
			ForEachAnimal([&](AnimalPen& pen, AnimalBase& animal) {
				animals++;
				const Vec3 place = animal.Object()->Position();
				// Only x and z are compared, so the height of an animal doesn't matter.
				const Collider::Bounds floor = pen.Object()->Child("groundTrigger")->Find<Collider>()->WorldBounds();
				const bool isInside = place.x > floor.low.x && place.x < floor.high.x && place.z > floor.low.z && place.z < floor.high.z;
				// The first sight of an animal stores its place and time, and later ones find that
				// entry unchanged.
				Seen& last = seen.try_emplace(animal.saveData->animalUniqueId, Seen{place, GameTime()}).first->second;
				const bool mayRest = animal.animalAI->currentState == AnimalState::BeingMilked || animal.animalAI->currentState == AnimalState::SittingOnEgg;
				// The place is only renewed after a move of more than 0.3. So slow steps add up,
				// but shaking on the spot doesn't count as moving.
				if (mayRest || Distance(place, last.place) > 0.3f)
					last = {place, GameTime()};
				const bool isStuck = GameTime() - last.time > longestRest;
				if (!isInside || isStuck)
					LogWarning("{0} {1} is {2} at {3} {4}, {5}", animal.itemName, animal.saveData->animalUniqueId, isInside ? "stuck" : "outside", place.x, place.z, animal.animalAI->GetCurrentStateName());
				// Only solid parts of a tank count, and each part that is touched counts for
				// itself.
				for (const Ref<Collider>& near : FindColliders(place + Vec3{0, 0.3f, 0}, 0.05f))
					inTanks += !near->isTrigger && bool(near->Object()->FindAbove<AnimalTank>());
				outside += !isInside;
				stuck += isStuck;
			});
			// Check 60 is the 61st, just after the first hour. A run of one hour wouldn't get
			// here, and early would stay 0.
			if (check == checksInAnHour)
				early = Megabytes();
		}
		state.counters["animals"] = animals;
		state.counters["outside"] = outside;
		state.counters["in tanks"] = inTanks;
		state.counters["stuck"] = stuck;
		state.counters["MB"] = Megabytes();
		state.counters["MB more than after an hour"] = Megabytes() - early;
	}
}
BENCHMARK(HoursInThePens)->ArgName("hours")->Arg(2)->Arg(24)->Unit(benchmark::kSecond)->Iterations(1);
