#include "engine/navigation/NavAgent.h"
#include "engine/ui/Widgets.h"
#include "game/business/Business.h"
#include "game/business/UnlockSign.h"
#include "game/business/cars/RoadVehicle.h"
#include "game/player/world/DoorOpen.h"
#include "game/player/world/Playervehiclemanager.h"
#include "game/progression/LevelManager.h"
#include "game/progression/LevelUpUiManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/services/offers/Drone.h"
#include "game/services/offers/Moneyboxes.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/EmployeeManager.h"
#include "game/ui/UIController.h"
#include "tests/PlayedGame.h"
#include "tests/WorldTest.h"

#include <set>

// Finishes all lessons of a map and buys everything, without a restart. Then the map must look as it does after a restart, except for
// people, animals, cars, drones, messages and offers.
class SittingTest : public WorldTest, public testing::WithParamInterface<const char*> {
protected:
	static void LearnAndBuyEverything() {
		const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
		for (const AreaTutorials& area : std::vector(lessons->tutorialAreas))
			lessons->SetSubTaskToComplete(area.areadId, "", true);
		const Ref<LevelManager> levels = LevelManager::instance;
		EarnXP(levels->GetRequiredXPForLevel(39));
		while (PlayerDataManager::instance->playerData->playerLevel < 40)
			levels->CheckForLevelUp();
		Earn(1000000);
		EarnVavod(1000000);
		for (const Ref<UnlockSign>& sign : Scene()->FindAllBelow<UnlockSign>())
			sign->Buy();
		for (const VehicleType vehicle : {VehicleType::Trolly, VehicleType::HoverBoard})
			Playervehiclemanager::instance->SpawnNewVehicle(vehicle);
		const Ref<EmployeeManager> staff = EmployeeManager::instance;
		for (int department = 0; department < int(staff->departments.size()); department++)
			staff->SpawnPermanentEmployee(department);
		for (const Ref<Business>& business : Scene()->FindAllBelow<Business>())
			if (business->record && business->CanOpen())
				business->Open(true);
	}

	// Closes panels and doors. What is in a room is inactive while its door is closed, so all doors must be closed in both cases.
	static void TidyUp() {
		LevelUpUiManager::instance->HideLevelUpPanel();
		for (const Ref<DoorOpen>& door : Scene()->FindAllBelow<DoorOpen>())
			door->InteractWithDoor(false);
	}

	static void Gather(const Ref<SceneObject>& object, const std::string& above, std::multiset<std::string>& all) {
		static const std::set<std::string> ofTheMoment = {"Hud", "Balances", "Messages", "Offers", "questInstructionCntnr", "Tutorial Areas"};
		if (!object->IsActive() || ofTheMoment.contains(object->name) || object->Find<NavAgent>() || object->Find<RoadVehicle>() || object->Find<Drone>() || object->Find<Moneyboxes>())
			return;
		const std::string path = above + "/" + object->name;
		const Ref<Label> label = object->Find<Label>();
		all.insert(label ? path + ": " + label->text : path);
		for (const Ref<SceneObject>& child : object->Children())
			Gather(child, path, all);
	}
	// Returns the names and texts of all active objects, in the world and on each page of the computer.
	static std::multiset<std::string> LookAround(PlayedGame& game) {
		const auto wait = [&game](double seconds) { game.RunUntil([] { return false; }, seconds); };
		wait(30);
		std::multiset<std::string> all;
		Gather(Scene(), "", all);
		const Ref<UIController> screen = UIController::instance;
		screen->OnPressPC();
		for (int tab = 0; tab < int(screen->pcTabs.size()); tab++)
			if (screen->pcTabs[std::size_t(tab)].tabBtn->Object()->IsActive()) {
				screen->OnPcTabPressed(tab);
				wait(0.5);
				Gather(screen->pcClickPanel, "", all);
			}
		screen->OnClosePCPanel();
		return all;
	}
};

TEST_P(SittingTest, NothingWaitsForTheNextStart) {
	PlayedGame game(world, "newcomer", GetParam());
	ASSERT_TRUE(game.Begin());
	LearnAndBuyEverything();
	game.RunUntil([] { return false; }, 60); // until all new workers have come to work
	TidyUp();
	const std::multiset<std::string> before = LookAround(game);

	const Ref<GameController> sitting = GameController::instance;
	UIController::instance->OnPressHome();
	ASSERT_TRUE(game.RunUntil([&] { return !sitting; }));
	ASSERT_TRUE(game.Begin());
	const std::multiset<std::string> after = LookAround(game);

	std::vector<std::string> gone, late;
	std::ranges::set_difference(before, after, std::back_inserter(gone));
	std::ranges::set_difference(after, before, std::back_inserter(late));
	EXPECT_EQ(gone, std::vector<std::string>()) << "these disappeared with the restart";
	EXPECT_EQ(late, std::vector<std::string>()) << "these only came with the restart";
}

INSTANTIATE_TEST_SUITE_P(Maps, SittingTest, testing::Values("Menu", "maps/gunshop", "maps/beach"));
