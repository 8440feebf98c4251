// Measures the core, and for comparison plain virtual calls.

#include "engine/core/Register.h"
#include "engine/core/World.h"

#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>
#include <memory>

class Ticker : public Behaviour {
public:
	// Makes the compiler assume that memory has changed, so it can't drop the otherwise empty
	// calls.
	void OnEveryFrame() override { benchmark::ClobberMemory(); }
};
REGISTER(Ticker)

class Sitter : public Behaviour {};
REGISTER(Sitter)

class Cog : public Behaviour {
public:
	int FIELD(count) = 3;
	float FIELD(size) = 2;
	std::string FIELD(label) = "part";
	// Both this and others point into the tree that is copied in SpawnThousandOfTenObjects, so
	// that copying has to deal with references and not just with plain values.
	Ref<SceneObject> FIELD(top);
	std::vector<Ref<SceneObject>> FIELD(others);
};
REGISTER(Cog)

struct Item : Record {
	int FIELD(mainCatId) = 2;
	int FIELD(subCatId) = 1;
	int FIELD(itemId) = 7;
	bool FIELD(isPlacedRight) = true;
	int FIELD(itemUniqueId) = 12;
	Vec3 FIELD(position) = {1.5f, 0, -3.25f};
	Quat FIELD(rotation);
};
REGISTER(Item)

struct Items : Record {
	std::vector<Shared<Item>> FIELD(items);
};
REGISTER(Items)

static constexpr int count = 10000;

// The same number of objects and the same class as in FrameOfPerFrameCalls, but without a World.
// The difference between the two is what the engine adds to the bare calls.
static void BareVirtualCalls(benchmark::State& state) {
	std::vector<std::unique_ptr<Behaviour>> all;
	for (int i = 0; i < count; i++)
		all.push_back(std::make_unique<Ticker>());
	for (auto _ : state)
		for (const std::unique_ptr<Behaviour>& one : all)
			one->OnEveryFrame();
}
BENCHMARK(BareVirtualCalls)->Unit(benchmark::kMicrosecond);

template<class T>
static void Frames(benchmark::State& state) {
	World world;
	for (int i = 0; i < count; i++)
		NewObject("Thing")->Add<T>();
	// One frame runs before the measurement, so that work done once for new objects doesn't count.
	world.Frame(0.01);
	// The step is tiny, so that game time hardly advances however many iterations the library
	// chooses: a million frames add up to a millisecond.
	for (auto _ : state)
		world.Frame(1e-9);
}
BENCHMARK(Frames<Ticker>)->Name("FrameOfPerFrameCalls")->Unit(benchmark::kMicrosecond);
// Sitter overrides nothing, so this shows what 10000 objects cost a frame that has nothing to call
// on them.
BENCHMARK(Frames<Sitter>)->Name("FrameWithoutAnyCalls")->Unit(benchmark::kMicrosecond);

// Measures how physics and drawing check things that stand still.
static void LookingForMovedObjects(benchmark::State& state) {
	World world;
	std::vector<std::pair<Ref<SceneObject>, unsigned>> followed;
	for (int i = 0; i < count; i++) {
		const Ref<SceneObject> object = NewObject("Thing");
		followed.emplace_back(object, object->PoseVersion());
	}
	// Nothing moves here, so this is the price of finding that out 10000 times. DoNotOptimize
	// keeps the unused comparison from being removed.
	for (auto _ : state)
		for (auto& [object, seen] : followed)
			benchmark::DoNotOptimize(object->PoseVersion() != seen);
}
BENCHMARK(LookingForMovedObjects)->Unit(benchmark::kMicrosecond);

static void SpawnThousandOfTenObjects(benchmark::State& state) {
	World world;
	const Ref<SceneObject> original = NewObject("Machine");
	// Nine parts and their parent make the ten objects. With three references in each part, a
	// round copies 27000 references.
	for (int i = 0; i < 9; i++) {
		const Ref<Cog> part = NewObject("Cog", original)->Add<Cog>();
		part->top = original;
		part->others = {original, part->Object()};
	}
	for (auto _ : state) {
		// One parent for the thousand copies lets a single Destroy() remove them.
		const Ref<SceneObject> all = NewObject("All");
		for (int i = 0; i < 1000; i++)
			Spawn(original, all);
		// Clearing away isn't part of the measured time. Without it, each round would leave 10001
		// more objects in the world.
		state.PauseTiming();
		Destroy(all);
		world.Frame(0.01);
		state.ResumeTiming();
	}
}
BENCHMARK(SpawnThousandOfTenObjects)->Unit(benchmark::kMillisecond);

static void SaveFiveThousandRecords(benchmark::State& state) {
	const Shared<Items> items = New<Items>();
	for (int i = 0; i < 5000; i++)
		items->items.push_back(New<Item>());
	RecordTable table;
	table.Put("PurchasedItems", items);
	for (auto _ : state)
		benchmark::DoNotOptimize(table.Write());
}
BENCHMARK(SaveFiveThousandRecords)->Unit(benchmark::kMillisecond);

static void ReadFiveThousandRecords(benchmark::State& state) {
	const Shared<Items> items = New<Items>();
	for (int i = 0; i < 5000; i++)
		items->items.push_back(New<Item>());
	// The second table is filled from the text of the first, so Get() works on what was read and
	// not on the records put in above. Reading the text happens once, outside the measured loop.
	RecordTable table, again;
	table.Put("PurchasedItems", items);
	again.Read(table.Write());
	for (auto _ : state)
		benchmark::DoNotOptimize(again.Get<Items>("PurchasedItems"));
}
BENCHMARK(ReadFiveThousandRecords)->Unit(benchmark::kMillisecond);

static void LoadSceneOfFiveThousandObjects(benchmark::State& state) {
	const std::filesystem::path folder = std::filesystem::temp_directory_path() / "core-speed";
	std::filesystem::create_directories(folder / "scenes");
	std::ofstream file(folder / "scenes/Big.json");
	file << "{ \"children\": [";
	for (int i = 0; i < 5000; i++)
		file << (i ? "," : "") << R"({ "name": "Cog", "position": [1, 2, 3], "Cog": { "count": 4, "label": "a part", "top": "." } })";
	file << "] }";
	// Closes the file before the scene is loaded, or its last part might still be in the stream's
	// buffer.
	file.close();

	World world(folder);
	for (auto _ : state) {
		GoToScene("Big");
		world.Frame(0.01);
	}
	std::filesystem::remove_all(folder);
}
BENCHMARK(LoadSceneOfFiveThousandObjects)->Unit(benchmark::kMillisecond);
