#pragma once
#include "tests/PlayedFarm.h"

#include <gtest/gtest.h>
#include <optional>

// Starts the whole game once for all tests of a class.
class FarmTest : public testing::Test {
protected:
	static void SetUpTestSuite() { Start(); } // a class with more to prepare has its own
	static void TearDownTestSuite() {
		farm.reset();
		world.reset();
	}

	static void Start(const std::string& firstScene = "Menu") {
		world.emplace(PROJECT "/content");
		SeedRandom(1);
		farm.emplace(*world, "", firstScene);
	}

	// Adds empty ground for tests around x = z = `yard` (metres), far from the farm's buildings.
	static constexpr float yard = 300;
	static void AddYard() {
		const Ref<SceneObject> ground = NewObject("Yard");
		ground->tag = "Ground";
		ground->SetPosition({yard, -0.5f, yard});
		ground->Add<BoxCollider>()->size = {60, 1, 60};
	}

	static inline std::optional<World> world;
	static inline std::optional<PlayedFarm> farm;
};
