/*
 * Tests the lessons that lead a new player through a map: areas hold tasks, and tasks hold steps.
 * Most tests change the small tutorial of the fixture, call Start, then report steps or complete
 * whole tasks and ask which area is active and what is done. The same state decides which actions
 * are permitted, where the arrow and the speech box are, and what is saved. The store outlives a
 * single tutorial manager, so a second call of Create followed by Start acts like a restart. The
 * last tests use a whole running game for lost items, vehicles as rewards, and guides with pages.
 */
#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/player/world/Playervehiclemanager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/Rewards.h"
#include "game/progression/tutorial/TutorialManager.h"
#include "game/progression/tutorial/TutorialRecords.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/ui/LessonTargets.h"
#include "game/ui/effects/OpenWindow.h"
#include "tests/PlayedGame.h"
#include "tests/WorldTest.h"

#include <cmath>

// Two areas: "Pen" with the tasks Clean (Look, Pick) and Feed (Fill, by the button "Fill_Btn"), then "Market" with Sell (Press).
class TutorialTest : public WorldTest {
protected:
	Ref<PlayServicesManager> store = NewObject("Store")->Add<PlayServicesManager>();
	Ref<GameTutorialManager> tutorial;

	TutorialTest() {
		NewObject("Profile")->Add<PlayerDataManager>();
		NewObject("Game")->Add<GameController>();
		Create();
	}
	// Makes a new manager with untouched areas and lets tutorial refer to it. What the store and
	// the profile hold stays as it is.
	void Create() {
		tutorial = NewObject("Tutorial")->Add<GameTutorialManager>();
		tutorial->tutorialAreas = {Area("Pen", {Task("Clean", {"Look", "Pick"}), Task("Feed", {"Fill"})}), Area("Market", {Task("Sell", {"Press"})})};
		tutorial->tutorialAreas[0].tutorialTasks[1].subTasks[0].actionBtnId = "Fill_Btn";
		tutorial->OnCreated();
	}

	static TutorialTask Task(const std::string& id, const std::vector<std::string>& steps) {
		TutorialTask task;
		task.taskId = id;
		for (const std::string& step : steps)
			task.subTasks.emplace_back().subTaskId = step;
		return task;
	}
	static AreaTutorials Area(const std::string& id, const std::vector<TutorialTask>& tasks) {
		AreaTutorials area;
		area.areadId = id;
		area.tutorialTasks = tasks;
		return area;
	}

	// Changes to the areas belong before this call. The data is ready only after some frames, and
	// the first lesson is chosen after that. A failed assertion leaves only this method, not the
	// test that called it.
	void Start() {
		tutorial->InitializeTutorial();
		RunFrames(10);
		ASSERT_TRUE(tutorial->isDataInitialized);
		tutorial->CheckToDisplayTutorial();
	}
	// Without a step, this asks for the whole task.
	bool IsDone(const char* area, const char* task, const char* step = "") const { return tutorial->IsAreaTutorialComplete(area, task, step); }
};

TEST_F(TutorialTest, StepsCountInAnyOrder) {
	Start();
	int calls = 0;
	const Action<> count = {tutorial, [&calls] { calls++; }};
	tutorial->OnSubTaskComplete("Clean", "Pick", "Pen", count); // before the lesson has asked for it
	EXPECT_TRUE(IsDone("Pen", "Clean", "Pick"));
	EXPECT_FALSE(IsDone("Pen", "Clean"));
	tutorial->OnSubTaskComplete("Clean", "Pick", "Pen", count); // again
	tutorial->OnActionBtnPressed("Fill_Btn", count);            // the step with this button isn't shown yet
	// Only the first report of Pick has called back. The repeated one and the button of a hidden
	// step are ignored without a call.
	EXPECT_EQ(calls, 1);
	tutorial->OnSubTaskComplete("Sell", "Press", "Market", count); // of an area that isn't shown
	EXPECT_TRUE(IsDone("Market", "Sell"));
	EXPECT_EQ(tutorial->GetActiveTutorialId(), "Pen");

	// Without an area, the step counts for the active one, here Pen.
	tutorial->OnSubTaskComplete("Clean", "Look", "", count);
	EXPECT_TRUE(IsDone("Pen", "Clean"));
	tutorial->OnActionBtnPressed("Fill_Btn", count);
	// One call each for Pick, Press, Look and Fill.
	EXPECT_EQ(calls, 4);
	EXPECT_TRUE(tutorial->isTutorialComplete); // nothing is left to do in the market
	EXPECT_EQ(tutorial->IsAnyActiveTutorial(), 0);
}

TEST_F(TutorialTest, UnknownStepsCountAsDoneOnlyAfterTheWholeTutorial) {
	Start();
	int calls = 0;
	const Action<> count = {tutorial, [&calls] { calls++; }};
	// Each case has exactly one unknown name: the area, the task or the step.
	for (const auto& [area, task, step] : {std::tuple("Moon", "Clean", "Look"), {"Pen", "Moon", "Look"}, {"Pen", "Clean", "Moon"}}) {
		tutorial->OnSubTaskComplete(task, step, area, count);
		tutorial->SetSubTaskToComplete("Moon", task, true);
		EXPECT_FALSE(IsDone(area, task, step));
	}
	EXPECT_EQ(calls, 0);
	tutorial->SetSubTaskToComplete("Pen", "Clean", true);
	tutorial->SetSubTaskToComplete("Pen", "Feed", true);
	EXPECT_TRUE(tutorial->IsAreaTutorialComplete("Pen"));
	EXPECT_FALSE(tutorial->IsAreaTutorialComplete("Moon"));
	tutorial->SetSubTaskToComplete("Market", "Sell", true);
	// Nobody has completed Moon. The answer changes because the last known area is now done.
	EXPECT_TRUE(tutorial->IsAreaTutorialComplete("Moon"));
}

// Stands for a thing that a step asks for: while such an object exists, a step with "Broom" in
// doneWith counts as done. For other kinds the target is left as it came.
class Broom : public Behaviour, public LessonTargets {
	void FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) override {
		if (kind == "Broom")
			target = Object();
	}
};
REGISTER(Broom)

TEST_F(TutorialTest, AStepIsSkippedIfItsThingIsAlreadyThere) {
	TutorialTask& task = tutorial->tutorialAreas[0].tutorialTasks[0];
	// This replaces the whole task in its place, so the reference stays valid, but whatever is set
	// on the steps must be set afterwards.
	task = Task("Clean", {"Look", "Fetch", "Sweep"});
	task.subTasks[1].doneWith = {"Broom"};
	Start();
	NewObject("broom")->Add<Broom>();
	// Fetch is next and is passed over because the broom exists. Sweep names no such thing and
	// stays open.
	tutorial->OnSubTaskComplete("Clean", "Look");
	EXPECT_TRUE(IsDone("Pen", "Clean", "Fetch"));
	EXPECT_FALSE(IsDone("Pen", "Clean", "Sweep"));
}

TEST_F(TutorialTest, AStepThatMustStayDoneComesBackWhenThePlayerUndoesIt) {
	TutorialTask& fetch = tutorial->tutorialAreas[0].tutorialTasks[0];
	fetch.mustStayDone = true;
	fetch.subTasks[1].doneWith = {"Broom"};
	Start();
	for (const bool isRestored : {false, true}) { // a restored task doesn't know its steps
		const Ref<SceneObject> broom = NewObject("broom");
		broom->Add<Broom>();
		RunFrames(50);
		// The broom alone completes the task, although nobody has reported Look.
		EXPECT_TRUE(IsDone("Pen", "Clean"));
		EXPECT_EQ(tutorial->CurrentStep()->subTaskId, "Fill");
		// Imitates a task loaded from a save: it is marked as done, but its steps aren't. It must
		// come back from its first step all the same.
		if (isRestored)
			for (TutorialSubTask& step : fetch.subTasks)
				step.subTaskComplete = false;
		Destroy(broom);
		// Nothing reports the loss to the tutorial, which has to notice it by itself during these
		// frames.
		RunFrames(50);
		EXPECT_FALSE(IsDone("Pen", "Clean"));
		EXPECT_EQ(tutorial->CurrentStep()->subTaskId, "Look");
	}
}

TEST_F(TutorialTest, LessonsForbidAndAllowActions) {
	TutorialSubTask& look = tutorial->tutorialAreas[0].tutorialTasks[0].subTasks[0];
	TutorialSubTask& pick = tutorial->tutorialAreas[0].tutorialTasks[0].subTasks[1];
	TutorialSubTask& press = tutorial->tutorialAreas[1].tutorialTasks[0].subTasks[0];
	const auto expect = [](bool mayOpened, bool mayClosed) {
		EXPECT_EQ(May(Permission::SeeAds), mayOpened);
		EXPECT_EQ(May(Permission::UseStore), mayClosed);
	};
	expect(true, true); // no lesson mentions these actions
	pick.opens = {Permission::SeeAds};
	look.closes = {Permission::UseStore};
	press.opens = {Permission::UseStore};
	Start();
	// The first step that mentions an action decides how it begins. Pick opens the ads, so they
	// start forbidden. Look closes the store, so it starts allowed, although Press opens it later.
	expect(false, true);
	tutorial->OnSubTaskComplete("Clean", "Pick", "Pen"); // too early
	// Pick is done, but Look before it isn't, so its permission has to wait. Once Look is done
	// too, both steps take effect together.
	expect(false, true);
	tutorial->OnSubTaskComplete("Clean", "Look", "Pen");
	expect(true, false);
	tutorial->SetSubTaskToComplete("Market", "", true); // what its steps allow stays allowed
	expect(true, true);
	Destroy(tutorial->Object());
	pick.opens.clear();
	RunFrames(2);
	expect(true, true);
}

TEST_F(TutorialTest, ALessonWaitsForItsBusinessAndForbidsNothingMeanwhile) {
	AreaTutorials& pen = tutorial->tutorialAreas[0];
	// All the named things must exist. The first does, as the tutorial itself is one, so the
	// missing Rect alone holds the area back.
	pen.needs = {"GameTutorialManager", "Rect"}; // the second isn't on this map
	pen.tutorialTasks[0].subTasks[0].opens = {Permission::UseStore};
	Start();
	EXPECT_EQ(tutorial->GetActiveTutorialId(), "Market");
	EXPECT_TRUE(May(Permission::UseStore));
	NewObject("Shop")->Add<Rect>();
	Start();
	EXPECT_EQ(tutorial->GetActiveTutorialId(), "Pen");
	EXPECT_FALSE(May(Permission::UseStore));
}

TEST_F(TutorialTest, AnAreaWaitsForItsLevelAndForEarlierAreas) {
	tutorial->tutorialAreas[0].fromLevel = 2;
	tutorial->tutorialAreas[1].after = {"Pen"};
	Start();
	// Pen waits for level 2 and Market waits for Pen, so no area is active. That must not be
	// mistaken for a finished tutorial.
	EXPECT_EQ(tutorial->GetActiveTutorialId(), "");
	EXPECT_FALSE(tutorial->isTutorialComplete);
	PlayerDataManager::instance->playerData->playerLevel = 2;
	// Setting the level by hand tells the tutorial nothing, so it is asked to look again.
	// Completing Pen below needs no such call.
	tutorial->CheckToDisplayTutorial();
	EXPECT_EQ(tutorial->GetActiveTutorialId(), "Pen");
	tutorial->SetSubTaskToComplete("Pen", "", true);
	EXPECT_EQ(tutorial->GetActiveTutorialId(), "Market");
}

TEST_F(TutorialTest, TheArrowDisappearsWhenTheLastAreaIsCompletedAtOnce) {
	tutorial->targetPointer = NewObject("Arrow");
	for (AreaTutorials& area : tutorial->tutorialAreas) {
		area.tutorialTasks[0].subTasks[0].taskTarget = NewObject("Gate");
		area.tutorialTasks[0].subTasks[0].displayNavigationToTarget = true;
	}
	Start();
	tutorial->SetSubTaskToComplete("Pen", "", true);
	// The arrow has to stay after the first area, since the first step of the market has a target
	// too.
	EXPECT_TRUE(tutorial->targetPointer->IsActive());
	tutorial->SetSubTaskToComplete("Market", "", true);
	EXPECT_FALSE(tutorial->targetPointer->IsActive());
}

TEST_F(TutorialTest, TheSpeechBoxDoesntCoverTheButtonOfTheStep) {
	const auto widget = [&](const char* name, Vec2 low, Vec2 high) {
		const Ref<Rect> rect = NewObject(name)->Add<Rect>();
		rect->low = low;
		rect->high = high;
		return rect;
	};
	const Ref<Rect> screen = widget("Screen", {0, 0}, {960, 720}), speech = widget("Speech", {}, {}), button = widget("Button", {}, {});
	speech->size = {460, 132};
	speech->offset = {0, -140};
	speech->Object()->PutUnder(screen->Object());
	tutorial->overlayInstructionCntnr = speech->Object();
	tutorial->tutorialOverlayPanel = NewObject("Dark");
	// Called again because the box and the dark panel were set after Create had already called it.
	tutorial->OnCreated();
	TutorialSubTask& step = tutorial->tutorialAreas[0].tutorialTasks[0].subTasks[0];
	step.displayOverlayInstruction = step.displayUIOverlayScreen = step.delayCutOut = true;
	step.btnToBeCutOut = button->Object();
	Start();

	// The box rests with its middle at 220 and is 132 high, the button 50, so they overlap in
	// height when their middles are less than 66 + 25 = 91 apart. Sideways the box covers 250 to
	// 710. A button at x 300 reaches 360 and is covered, one at x 60 ends at 120 and isn't. The
	// cases that need no move come last, so the box must also return to its resting place.
	const struct { Vec2 button; bool isMoved; } cases[] = {{{480, 220}, true}, {{480, 150}, true}, {{300, 270}, true}, {{480, 600}, false}, {{60, 220}, false}};
	for (const auto& [place, isMoved] : cases) {
		button->low = place - Vec2{60, 25};
		button->high = place + Vec2{60, 25};
		RunFrames(2);
		EXPECT_EQ(speech->offset.y != -140, isMoved) << place.x << " " << place.y;
		const float middle = 360 + speech->offset.y;
		EXPECT_TRUE(!isMoved || std::abs(middle - place.y) >= 66 + 25) << place.x << " " << place.y;
		EXPECT_TRUE(middle >= 66 && middle <= 720 - 66);
	}
}

TEST_F(TutorialTest, DarknessAndSpeechGoWhileTheLitButtonCannotBeSeen) {
	const Ref<SceneObject> screen = NewObject("Screen"), speech = NewObject("Speech", screen);
	for (const Ref<SceneObject>& widget : {screen, speech})
		widget->Add<Rect>();
	tutorial->overlayInstructionCntnr = speech;
	tutorial->tutorialOverlayPanel = NewObject("Dark");
	// The button lies inside the store window, while the warning is a separate window that can
	// open over it.
	const Ref<SceneObject> store = NewObject("Store"), button = NewObject("Buy", store), warning = NewObject("Thieves");
	for (const Ref<SceneObject>& window : {store, warning})
		window->Add<OpenWindow>();
	warning->Deactivate();
	TutorialSubTask& step = tutorial->tutorialAreas[0].tutorialTasks[0].subTasks[0];
	step.displayOverlayInstruction = step.displayUIOverlayScreen = step.delayCutOut = true;
	step.btnToBeCutOut = button;
	Start();
	// The third round shows that darkness and speech come back when the warning closes.
	for (const bool isCovered : {false, true, false}) {
		warning->Activate(isCovered);
		RunFrames(2);
		EXPECT_EQ(tutorial->tutorialOverlayPanel->IsActive(), !isCovered);
		EXPECT_EQ(speech->IsActive(), !isCovered);
	}
	button->Deactivate(); // with its page, when the player turns to another one
	RunFrames(2);
	EXPECT_FALSE(speech->IsActive());
}

TEST_F(TutorialTest, AHalfDoneTaskBeginsAgainAfterARestart) {
	tutorial->SaveTutorialData(true); // too early, writes nothing
	EXPECT_FALSE(store->FetchData<TutorialSavable>("TutorialData"));
	Start();
	tutorial->OnSubTaskComplete("Clean", "Look");
	tutorial->SetSubTaskToComplete("Pen", "Feed", true);
	tutorial->SaveTutorialData(true);
	const Shared<TutorialSavable> saved = store->FetchData<TutorialSavable>("TutorialData");
	// Names that the tutorial doesn't know must not disturb the loading of those it does.
	saved->areas[0]->taskIds.push_back("Gone"); // from another version of the game
	saved->areas[1]->areaId = "Moon";

	Create();
	Start();
	EXPECT_TRUE(IsDone("Pen", "Feed"));
	// Only whole tasks survive a restart. Clean had one of its two steps done and starts from Look
	// again, while Feed was complete and is kept.
	EXPECT_FALSE(IsDone("Pen", "Clean", "Look"));
	tutorial->OnSubTaskComplete("Clean", "Look");
	tutorial->OnSubTaskComplete("Clean", "Pick");
	// Feed needn't be repeated, so the end of Clean also ends the area.
	EXPECT_EQ(tutorial->GetActiveTutorialId(), "Market");
}

TEST_F(TutorialTest, ADamagedSaveEndsTheLessonsOnlyIfThePlayerHasBegun) {
	store->isRescued = true;
	store->AddFileInGameData("PurchasedItems", New<PurchasedItemsData>());
	PlayerData& player = *PlayerDataManager::instance->playerData;
	// Only a player with neither spending nor experience counts as new and keeps the lessons. Any
	// spending other than 0 is a sign of earlier play, even -1.
	for (const auto& [spending, xp] : {std::pair(0, 0), {100, 0}, {0, 20}, {-1, 0}}) {
		player.playerTotalSpending = spending;
		player.playerXP = xp;
		// Each case needs a new manager, or a tutorial completed in one round would still be
		// complete in the next.
		Create();
		Start();
		EXPECT_EQ(tutorial->isTutorialComplete, spending != 0 || xp > 0);
	}
}

TEST_F(TutorialTest, ATaskThatOnlyWaitsIsDoneWhenThePlayerQuits) {
	tutorial->tutorialAreas[0].tutorialTasks[1].endsWith = "Clean";
	Start();
	// Saving can itself complete Feed, but only if Clean is done and no order is under way. The
	// three saves meet neither condition, then the first alone, then both.
	tutorial->SaveTutorialData(true);
	EXPECT_FALSE(IsDone("Pen", "Feed")); // the task isn't only waiting yet
	tutorial->SetSubTaskToComplete("Pen", "Clean", true);
	tutorial->isOrderUnderWay = true;
	tutorial->SaveTutorialData(true);
	EXPECT_FALSE(IsDone("Pen", "Feed"));
	tutorial->isOrderUnderWay = false;
	tutorial->SaveTutorialData(true);
	EXPECT_TRUE(IsDone("Pen", "Feed"));
}

TEST_F(TutorialTest, ASharedLessonDoneOnAnotherMapCompletesAllLessonsBeforeIt) {
	const Shared<SharedTutorialSavable> shared = New<SharedTutorialSavable>();
	shared->areas.push_back(New<SharedSavableAreas>());
	// The shared record names only Market, and the map's own record is empty. Pen must be
	// completed just because it comes earlier.
	shared->areas[0]->areaId = "Market";
	store->AddFileInGameData("SharedTutorial", shared);
	store->AddFileInGameData("TutorialData", New<TutorialSavable>());
	Start();
	EXPECT_TRUE(tutorial->isTutorialComplete);
}

// The player gets no other one if he has just used the thing as the task asked.
TEST_F(WorldTest, AThingThatATaskNeedsComesAgainWhenItIsLost) {
	PlayedGame game{world};
	ASSERT_TRUE(game.Begin());
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	AreaTutorials& area = tutorial->tutorialAreas.front();
	area.tutorialTasks.resize(1);
	// All three levels are reopened, since a finished area or task would need no item.
	area.areaTutorialComplete = area.tutorialTasks[0].taskComplete = area.tutorialTasks[0].subTasks[0].subTaskComplete = false;
	area.tutorialTasks[0].neededItem = "Food_0_0";
	tutorial->currentArea = &area;
	std::vector<Shared<ItemSavingProps>>& owned = ItemsSavingManager::instance->saveData->savedItems;
	// The second loss shows that the item is replaced each time, and the size that one loss brings
	// only one item.
	for (int loss = 0; loss < 2; loss++) {
		owned.clear();
		game.RunUntil([] { return false; }, 3);
		ASSERT_EQ(owned.size(), 1u);
		EXPECT_EQ(ToText(owned[0]->Key()), "Food_0_0");
	}
	owned.clear();
	NewObject("broom")->Add<Broom>();
	area.tutorialTasks[0].subTasks[0].doneWith = {"Broom"};
	// Called directly, before a frame can mark the step as done. The broom alone must be enough to
	// prevent a new item.
	tutorial->ReplaceLostItem();
	EXPECT_TRUE(owned.empty());
}

// A hoverboard can be given as a reward until all places for hoverboards are taken.
TEST_F(WorldTest, AVehicleCanBeAReward) {
	PlayedGame game(world, "", "maps/beach");
	ASSERT_TRUE(game.Begin());
	const std::vector<ObjectiveReward> board{{ObjectiveRewardType::Vehicle, "1", 0, {}}};
	EXPECT_EQ(RewardText(board), "Permanent HoverBoard");
	int given = 0;
	// GiveRewards returns an empty list when it could give nothing, which ends the loop once the
	// places are full.
	while (!GiveRewards(board).empty())
		given++;
	EXPECT_EQ(given, Playervehiclemanager::instance->GetSpawnPointsCount(VehicleType::HoverBoard));
	// Without this, a map with no places at all would pass as well.
	EXPECT_GT(given, 0);
}

// A double tap on the last page doesn't skip the next guide. A guide that is closed earlier counts as unread.
TEST_F(WorldTest, AGuideIsReadWhenItsLastPageIsClosed) {
	PlayedGame game{world};
	ASSERT_TRUE(game.Begin());
	const Ref<TutorialManager> guides = TutorialManager::instance;
	// Guides that were read before would otherwise not be shown.
	guides->ResetAllTutorials();
	guides->ShowTutorialSequence({"Farm_CustomerServe", "Farm_CowPenGuide"});
	for (int page = 0; page < 4; page++) {
		guides->OnNextButtonClicked();
		// A second passes between the pages, but not after the fourth press. The fifth therefore
		// follows at once, like a double tap, and must not touch the second guide.
		if (page < 3)
			RunFrames(20, 0.05);
	}
	guides->OnNextButtonClicked();
	RunFrames(20, 0.05);
	EXPECT_TRUE(guides->IsStepComplete("Farm_CustomerServe"));
	EXPECT_TRUE(guides->IsPanelVisible());

	guides->OnCloseButtonClicked();
	EXPECT_FALSE(guides->IsPanelVisible());
	// A guide that was closed early isn't shown again right away, although it doesn't count as
	// read.
	guides->ShowTutorial("Farm_CowPenGuide");
	EXPECT_FALSE(guides->IsPanelVisible());
	EXPECT_FALSE(guides->IsStepComplete("Farm_CowPenGuide"));
}
