#include "game/farm/eggs/EggLessons.h"

#include "game/farm/eggs/EggManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/ui/UIController.h"

static constexpr const char *sellingArea = "Farm_SellEgg", *hatchingArea = "Farm_PlaceEggInCoop", *unpackingArea = "Farm_ItemPlace";
static constexpr const char* marketArea = "ServeBuyItemCustomerAtGunShop"; // the farm's, too
static constexpr const char *crateTask = "F_PlaceEggInCrate", *machineTask = "F_PlaceCrateInMachine", *sellTask = "F_BtnPress";

static bool IsDone(const std::string& area, const std::string& task, const std::string& step = "") {
	return GameTutorialManager::instance->IsAreaTutorialComplete(area, task, step);
}

static bool Complete(const std::string& area, const std::string& task, const std::string& step) {
	if (IsDone(area, task, step))
		return false;
	GameTutorialManager::instance->OnSubTaskComplete(task, step, area);
	return true;
}

static bool Allow(bool isAllowed) {
	if (!isAllowed)
		UIController::Say(UIController::followTutorial);
	return isAllowed;
}

bool EggLessons::MayTakeCrate() { return Allow(IsDone(unpackingArea, "F1Place_Machine_0_0", "F1PlaceS_Machine_0_0")); }
bool EggLessons::MayUseMachine() { return Allow(IsDone(unpackingArea, "F1Place_Packaging_0_0")); }

// After the first sale the eggs wait for their house.
bool EggLessons::MayTakeEgg() {
	const bool isSelling = !GameTutorialManager::instance->IsAreaTutorialComplete(sellingArea);
	return Allow(isSelling ? IsDone(sellingArea, crateTask, "F_SellEgg_PickCrate") : IsDone(hatchingArea, "F1Place_Furniture_3_0"));
}

bool EggLessons::IsFirstCrateAwaited() {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	return lessons && lessons->IsAreaTutorialComplete(hatchingArea) && !lessons->IsAreaTutorialComplete(marketArea);
}

// A lesson asks for an egg, and none lies about.
bool EggLessons::IsFirstEggAwaited() {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	return lessons && lessons->IsAreaTutorialComplete(unpackingArea) && !lessons->IsAreaTutorialComplete(hatchingArea) &&
		EggManager::instance->GetEggsByState(EggState::OnGround).empty();
}

void EggLessons::OnCratePicked() {
	Complete(sellingArea, crateTask, "F_SellEgg_PickCrate");
	if (IsDone(sellingArea, crateTask, "F_SellEgg_PickEgg"))
		Complete(sellingArea, machineTask, "F_PickCrateHasEgg");
}

void EggLessons::OnEggPicked() {
	if (GameTutorialManager::instance->IsAreaTutorialComplete(sellingArea))
		Complete(hatchingArea, "F_PlaceEggInCoop", "F_Coop_PickEgg");
}

void EggLessons::OnEggInCrate() {
	if (Complete(sellingArea, crateTask, "F_SellEgg_PickEgg"))
		Complete(sellingArea, machineTask, "F_PickCrateHasEgg");
}

// The card no longer asks to fill it.
void EggLessons::OnCrateFull() {
	constexpr const char* task = "Farm_FullCrate";
	if (IsDone(marketArea, task, "Market_TakeCrate") && !IsDone(marketArea, task, "Market_BringCrate"))
		UIController::instance->DisplayQuestInstruction("The crate is full. Go to the market.", "Your market", true, true, true);
}

void EggLessons::OnCrateInMachine() {
	if (!IsDone(sellingArea, machineTask))
		GameTutorialManager::instance->SetSubTaskToComplete(sellingArea, machineTask, true);
}

bool EggLessons::OnEggsSold() { return Complete(sellingArea, sellTask, "F_SellEgg_PressBtn"); }
