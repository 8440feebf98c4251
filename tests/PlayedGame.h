#pragma once
#include "engine/Rooms.h"
#include "engine/core/Json.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/shell/save/SerializationManager.h"
#include "tests/SharedGround.h"

#include <filesystem>
#include <unistd.h>

// Runs the whole game without pictures or sound, from its menu on: with the tutorial done and a balance of 2000, or with
// the save of a scenario. For tests that need several managers and the farm at once.
class PlayedGame {
public:
	explicit PlayedGame(World& world, const std::string& scenarioData = "", const std::string& firstScene = "Menu") : world(world) {
		SetDataFolder(folder);
		ShareGround(folder);
		const Shared<ServicesData> save = New<ServicesData>();
		save->gameData = R"({"Player": {"playerCoin": 2000, "initialLocalizationSet": true}, "TutorialData": {}, "SharedTutorial": {"areas": [{"areaId": "Cashier"}]},)"
			R"("_TutorialData": {"completedSteps": ["Farm_CustomerServe"]}})";
		if (std::string text; !scenarioData.empty() && ReadFile(PROJECT "/tests/scenario/data/" + scenarioData + "/AllGameData.json", text))
			save->gameData = ParseJson(text).dump();
		SerializationManager::Save(save, "AllGameData");
		StartInput(world, 1280, 720);
		StartTweens(world);
		StartPhysics(world);
		StartNavigation(world);
		StartAnimation(world);
		StartWidgets(world);
		StartAudio(world, true);
		StartRequests(world);
		GoToScene(firstScene);
	}
	~PlayedGame() {
		EndRequests();
		EndAudio();
		EndWidgets();
		EndNavigation();
		EndPhysics();
		std::filesystem::remove_all(folder);
	}

	template<class Condition>
	bool RunUntil(Condition isTrue, double seconds = 60) {
		for (double time = 0; time < seconds && !isTrue(); time += 0.05)
			world.Frame(0.05);
		return isTrue();
	}
	bool Begin() {
		return RunUntil([] { return GameController::instance && !GameManager::instance->loadingPanel->IsActive(); });
	}

private:
	World& world;
	const std::string folder = std::filesystem::temp_directory_path() / ("game-" + std::to_string(getpid()));
};
