/*
 * Runs the lessons: areas hold tasks, tasks hold steps, and one area at a time is shown through
 * currentArea. CheckToDisplayTutorial() picks the first open area that may be shown,
 * ShowNextStep() its first open step, and OnSubTaskComplete() marks a step when a feature, a
 * button or a timer reports it. MoveOn() then goes to the next task or area until none is left.
 * InitializeTutorial() must load the saved state before the timers and saving may work on it.
 * Features ask Allows() and IsAreaTutorialComplete() what the player may do already.
 */
#include "game/progression/tutorial/GameTutorialManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/render/Effects.h"
#include "engine/ui/Fingers.h"
#include "engine/ui/Widgets.h"
#include "game/progression/tutorial/TutorialRecords.h"
#include "game/shell/Configuration.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/shell/save/PlayServicesManager.h"
#include "game/ui/UIController.h"

#include <algorithm>
#include <ranges>

REGISTER(TutorialSavableArea)
REGISTER(TutorialSavable)
REGISTER(SharedSavableAreas)
REGISTER(SharedTutorialSavable)
REGISTER(GameTutorialManager)

static constexpr double replaceSeconds = 1, checkSeconds = 0.5, aimSeconds = 0.2;
static constexpr float followedSeconds = 60; // after so long without progress in a step, the player is doing other things
static constexpr float unreadSeconds = 0.5f; // nobody has read a speech so soon
static constexpr int skippedCash = 5000, skippedVavod = 50; // coins and Vavod at the start of a game without lessons, in place of their rewards

static TutorialTask* FindTask(AreaTutorials& area, const std::string& taskId) {
	for (TutorialTask& task : area.tutorialTasks)
		if (task.taskId == taskId)
			return &task;
	return nullptr;
}

static TutorialSubTask* FirstOpenStep(TutorialTask& task) {
	for (TutorialSubTask& step : task.subTasks)
		if (!step.subTaskComplete)
			return &step;
	return nullptr;
}

void GameTutorialManager::OnCreated() {
	instance = this;
	GivesPermissions::instance = this;
	FindWidgets(*this);
	if (overlayInstructionCntnr)
		speechHeight = overlayInstructionCntnr->Find<Rect>()->offset.y;
	// Several areas may share an id, so each id keeps the list of its places in the order of
	// tutorialAreas.
	for (std::size_t i = 0; i < tutorialAreas.size(); i++)
		placesOfAreas[tutorialAreas[i].areadId].push_back(i);
}

// ---- what lessons allow

const std::vector<std::size_t>& GameTutorialManager::PlacesOf(const std::string& areaId) const {
	static const std::vector<std::size_t> nowhere;
	const auto found = placesOfAreas.find(areaId);
	return found == placesOfAreas.end() ? nowhere : found->second;
}

AreaTutorials* GameTutorialManager::FindArea(const std::string& areaId) {
	const std::vector<std::size_t>& places = PlacesOf(areaId);
	return places.empty() ? nullptr : &tutorialAreas[places.front()];
}

bool GameTutorialManager::IsAreaTutorialComplete(const std::string& areaId) const {
	if (isTutorialComplete)
		return true;
	const std::vector<std::size_t>& places = PlacesOf(areaId);
	// If several areas share the id, the first one answers. An unknown id counts as not complete
	// until all lessons are.
	return !places.empty() && tutorialAreas[places.front()].areaTutorialComplete;
}

bool GameTutorialManager::IsAreaTutorialComplete(const std::string& areaId, const std::string& taskId, const std::string& subTaskId) const {
	if (isTutorialComplete)
		return true;
	for (const std::size_t place : PlacesOf(areaId)) {
		const AreaTutorials& area = tutorialAreas[place];
		if (area.areaTutorialComplete)
			return true;
		for (const TutorialTask& task : area.tutorialTasks) {
			if (task.taskId != taskId)
				continue;
			// A complete task answers for its steps too, because after loading the steps
			// themselves aren't marked. An empty subTaskId asks for the task as a whole.
			if (task.taskComplete || subTaskId.empty())
				return task.taskComplete;
			const auto step = std::find_if(task.subTasks.begin(), task.subTasks.end(), [&](const TutorialSubTask& one) { return one.subTaskId == subTaskId; });
			return step != task.subTasks.end() && step->subTaskComplete;
		}
	}
	return false;
}

// Returns whether lessons allow this to the player. The last reached step that opens or closes it decides. Before any such step, it is
// forbidden if the first one opens it, and allowed if it closes it.
bool GameTutorialManager::Allows(Permission permission) const {
	const auto names = [permission](const std::vector<Permission>& list) { return Contains(list, permission); };
	if (isTutorialComplete)
		return true;
	bool isAllowed = true, isFirst = true;
	for (const AreaTutorials& area : tutorialAreas) {
		// Lessons that can't be taught here would otherwise forbid for good what their steps open.
		if (!area.canBeTaught)
			continue;
		bool isReached = true;
		for (const TutorialTask& task : area.tutorialTasks)
			for (const TutorialSubTask& step : task.subTasks) {
				// A step is reached if it and the steps before it in this area are done. Say step
				// 1 opens something and step 3 closes it: with nothing done it is forbidden, after
				// step 1 it is allowed, and after step 3 it is forbidden again.
				isReached = area.areaTutorialComplete || (isReached && (task.taskComplete || step.subTaskComplete));
				const bool opens = names(step.opens);
				if (!opens && !names(step.closes))
					continue;
				if (isReached)
					isAllowed = opens;
				else if (isFirst)
					isAllowed = !opens;
				isFirst = false;
			}
	}
	return isAllowed;
}

std::string GameTutorialManager::GetActiveTutorialId() const {
	return currentArea ? currentArea->areadId : "";
}

bool GameTutorialManager::IsLearning() const { return currentArea && stepSeconds < followedSeconds; }

// Notices that the player gets on with the step: the progress line changes, or he holds what the step asks for.
void GameTutorialManager::CheckProgress() {
	const Ref<UIController> screen = UIController::instance;
	const std::string line = screen ? screen->areaProgressText->text : "";
	const TutorialSubTask* const step = CurrentStep();
	if (line != std::exchange(progressLine, line) || (step && !step->carriedItemId.empty() && !isThingMissing))
		stepSeconds = 0;
}

int GameTutorialManager::IsAnyActiveTutorial() const {
	// 0 means no lesson, 1 an ordinary one and 2 one of high priority.
	return !currentArea ? 0 : currentArea->highPriorityTutorial ? 2 : 1;
}

// ---- steps that features report

// Returns the step that is on the screen: the first open one of the first open task.
TutorialSubTask* GameTutorialManager::CurrentStep(TutorialTask** taskOfStep) const {
	if (currentArea)
		for (TutorialTask& task : currentArea->tutorialTasks)
			if (TutorialSubTask* const step = task.taskComplete ? nullptr : FirstOpenStep(task)) {
				// Written just when a step is found, so callers must test the returned step before
				// they use the task.
				if (taskOfStep)
					*taskOfStep = &task;
				return step;
			}
	return nullptr;
}

bool GameTutorialManager::IsShown(const std::string& areaId, const std::string& taskId) const {
	TutorialTask* task = nullptr;
	return CurrentStep(&task) && currentArea->areadId == areaId && task->taskId == taskId;
}

static void ReportTask(const AreaTutorials& area, const TutorialTask& task) {
	if (task.sendFirebaseEvent)
		Report(area.areadId + "_" + task.taskId + "_Cmplt");
}

// Marks one step of a task, pays the reward when it was the last open one, and changes the display
// if the step was on the screen. A feature may also report a step that isn't shown: it is marked
// quietly, and ShowNextStep() later passes over it. Reports for a step or task already complete do
// nothing, so onComplete isn't called again. An empty areaId means the shown area.
void GameTutorialManager::OnSubTaskComplete(const std::string& taskId, const std::string& subTaskId, const std::string& areaId, Action<> onComplete) {
	AreaTutorials* const area = areaId.empty() ? currentArea : FindArea(areaId);
	if (!area || area->areaTutorialComplete)
		return;
	TutorialTask* shownTask = nullptr;
	const TutorialSubTask* const shownStep = CurrentStep(&shownTask);
	// Decided before the step is marked, since CurrentStep() would return a later one from then
	// on.
	const bool isOnScreen = area == currentArea && shownStep && shownTask->taskId == taskId && shownStep->subTaskId == subTaskId;

	for (std::size_t i = 0; i < area->tutorialTasks.size(); i++) {
		TutorialTask& task = area->tutorialTasks[i];
		if (task.taskId != taskId)
			continue;
		if (task.taskComplete)
			return;
		const auto step = std::find_if(task.subTasks.begin(), task.subTasks.end(), [&](const TutorialSubTask& one) { return one.subTaskId == subTaskId; });
		if (step == task.subTasks.end())
			continue;
		if (step->subTaskComplete)
			return;

		step->subTaskComplete = true;
		if (isOnScreen)
			HideStep(*step);
		if (step->fireSubTaskEvent)
			Report(Format("{0}_{1}_{2}", area->areadId, i, subTaskId));

		TutorialSubTask* const next = FirstOpenStep(task);
		if (!next) {
			task.taskComplete = true;
			ApplyTaskReward(area->areadId, int(i));
			if (isOnScreen) {
				ReportTask(*area, task);
				MoveOn();
			}
		} else if (isOnScreen && IsDoneAlready(*next)) {
			// If step 2 of 3 is done already, the report of step 1 marks 1 and 2, then shows 3.
			// onComplete isn't handed on, so it runs once, for the step that was reported.
			OnSubTaskComplete(taskId, next->subTaskId, areaId); // skips a step that the player has done already
		} else if (isOnScreen) {
			DisplaySubTask(*next);
		}
		onComplete();
		return;
	}
}

void GameTutorialManager::OnActionBtnPressed(const std::string& actionId, Action<> onComplete) {
	if (actionId.empty() || !currentArea || isTutorialComplete)
		return;
	TutorialTask* task = nullptr;
	const TutorialSubTask* const step = CurrentStep(&task);
	// A press that belongs to a later step is ignored: the button has to be the one of the shown
	// step.
	if (step && step->actionBtnId == actionId) {
		const std::string taskId = task->taskId, stepId = step->subTaskId, areaId = currentArea->areadId;
		OnSubTaskComplete(taskId, stepId, areaId, onComplete);
	}
}

void GameTutorialManager::OnTutorialInstructionRead(const std::string& subTaskId) {
	OnSubTaskComplete("Info_Task", subTaskId);
}

// Ends a speech. The second one of a double tap doesn't, since it would end the next speech unread.
void GameTutorialManager::OnTutorialInstructionTapped() {
	if (IsDoubleTap() && stepSeconds < unreadSeconds)
		return;
	TutorialTask* task = nullptr;
	if (const TutorialSubTask* const step = CurrentStep(&task)) {
		const std::string taskId = task->taskId, stepId = step->subTaskId;
		OnSubTaskComplete(taskId, stepId);
	}
}

// ---- going on to the next task or area

void GameTutorialManager::CompleteArea(AreaTutorials& area) {
	// Set before onProgress is raised, as its listeners ask whether areas are complete, for
	// example to show the first hint of a map.
	area.areaTutorialComplete = true;
	IfThere(GameController::instance)->onProgress.Raise();
	if (!area.shareProgressToEnvs || !sharedTutorialData)
		return;
	for (const Shared<SharedSavableAreas>& known : sharedTutorialData->areas)
		if (known->areaId == area.areadId)
			return;
	const Shared<SharedSavableAreas> shared = New<SharedSavableAreas>();
	shared->areaId = area.areadId;
	sharedTutorialData->areas.push_back(shared);
}

// Returns whether all that the step asks for is there. The player may be faster than the lesson, or come back to a task that begins anew.
bool GameTutorialManager::IsDoneAlready(const TutorialSubTask& step) const {
	// all_of() is true for an empty list, so a step that names nothing has to be ruled out first,
	// or it would count as done from the start.
	return !step.doneWith.empty() && std::ranges::all_of(step.doneWith, [](const std::string& id) {
		Ref<SceneObject> found;
		::FindLessonItem(*Scene(), id, found);
		return bool(found);
	});
}

void GameTutorialManager::PassDoneSteps(TutorialTask& task) const {
	// Searches from the end for the last step that is done, then marks it and the steps before it.
	// If what step 3 of 4 asks for is there, steps 1 to 3 are marked and 4 stays open. If none is
	// done, last is rend() and nothing changes.
	const auto last = std::find_if(task.subTasks.rbegin(), task.subTasks.rend(), [this](const TutorialSubTask& step) { return IsDoneAlready(step); });
	std::for_each(last, task.subTasks.rend(), [](TutorialSubTask& step) { step.subTaskComplete = true; });
}

// Opens the last steps of a task again if the player has undone them: what they name in `doneWith` is no longer there.
bool GameTutorialManager::ReopenUndoneSteps(TutorialTask& task) const {
	const bool wasComplete = task.taskComplete; // after a restart, its steps aren't marked
	bool isUndone = false;
	// Goes back from the end. Say step 1 asks for item A, step 2 names nothing and step 3 asks for
	// item C. With C gone, step 3 opens again and step 2 with it; A is still there, so the walk
	// ends at step 1.
	for (TutorialSubTask& step : std::views::reverse(task.subTasks)) {
		if (!wasComplete && !step.subTaskComplete)
			continue;
		// A step without doneWith gives no sign of its own, so it opens again just when a later
		// one did.
		if (IsDoneAlready(step) || (step.doneWith.empty() && !isUndone))
			break;
		isUndone = true;
		step.subTaskComplete = task.taskComplete = false;
	}
	return isUndone;
}

// Returns whether the player has undone anything in the shown area that has to stay done.
bool GameTutorialManager::ReopenUndoneTasks() {
	bool isAnyUndone = false;
	// The right side of |= is evaluated for each task, so all that were undone are reopened, not
	// just the first.
	for (TutorialTask& task : currentArea->tutorialTasks)
		isAnyUndone |= task.mustStayDone && ReopenUndoneSteps(task);
	return isAnyUndone;
}

// Runs twice a second and compares the lesson with the scene. Undone work, or any step newly done
// in a task that must stay done, makes it choose the step afresh; otherwise a shown step that is
// done is completed as if a feature had reported it.
void GameTutorialManager::CheckStep() {
	TutorialTask* task = nullptr;
	const TutorialSubTask* const step = CurrentStep(&task);
	if (!step)
		return;
	const auto isNewlyDone = [this](const TutorialSubTask& one) { return !one.subTaskComplete && IsDoneAlready(one); };
	if (ReopenUndoneTasks() || (task->mustStayDone && std::ranges::any_of(task->subTasks, isNewlyDone))) {
		// This step was looked up before ReopenUndoneTasks() ran, so the one on the screen gets
		// hidden even if an earlier step is open now.
		HideStep(*step);
		MoveOn();
	} else if (IsDoneAlready(*step)) {
		const std::string taskId = task->taskId, stepId = step->subTaskId;
		OnSubTaskComplete(taskId, stepId);
	}
}

// Shows the next open step of the shown area. Returns false if there is none.
bool GameTutorialManager::ShowNextStep() {
	ReopenUndoneTasks();
	for (TutorialTask& task : currentArea->tutorialTasks) {
		if (task.taskComplete)
			continue;
		PassDoneSteps(task);
		if (TutorialSubTask* const step = FirstOpenStep(task)) {
			DisplaySubTask(*step);
			return true;
		}
		task.taskComplete = true;
	}
	return false;
}

void GameTutorialManager::MoveOn() {
	if (currentArea && !currentArea->areadId.empty()) {
		if (ShowNextStep())
			return;
		CompleteArea(*currentArea);
	}
	CheckToDisplayTutorial();
}

void GameTutorialManager::CheckToDisplayTutorial() {
	if (currentArea)
		onAreaLeft.Raise(currentArea->areadId);
	currentArea = nullptr;
	CheckDependentTutorialsToShow();
	bool isWaiting = false;
	for (AreaTutorials& area : tutorialAreas) {
		if (area.areaTutorialComplete)
			continue;
		if (!area.canShowAreaTutorial) {
			isWaiting = true;
			continue;
		}
		currentArea = &area;
		if (ShowNextStep())
			break;
		CompleteArea(area);
		currentArea = nullptr;
		CheckDependentTutorialsToShow(); // the next area may have waited for this one
	}
	// Lessons are over when no area is still waiting to be allowed. From then on Allows() agrees
	// to each permission.
	if (!currentArea)
		isTutorialComplete = !isWaiting;
	if (!currentArea || !currentArea->highPriorityTutorial)
		IfThere(GameController::instance)->OnTutorialComplete();
}

void GameTutorialManager::SetAreaTutorialToShow(const std::string& areaId) {
	if (isTutorialComplete)
		return;
	for (const std::size_t place : PlacesOf(areaId)) {
		AreaTutorials& area = tutorialAreas[place];
		// If the area isn't due yet, the call isn't remembered, and the feature has to call again
		// later.
		if (!IsDue(area))
			return;
		area.canShowAreaTutorial = true;
		if (area.areaTutorialComplete)
			return;
		// With another area on the screen, the flag is enough: CheckToDisplayTutorial() can find
		// this one when that is over.
		if (!currentArea) {
			CheckToDisplayTutorial();
			return;
		}
	}
}

void GameTutorialManager::FindWhatIsNeeded() {
	const std::vector<Ref<Behaviour>> all = Scene()->FindAllBelow<Behaviour>();
	const auto isThere = [&all](const std::string& name) {
		return std::any_of(all.begin(), all.end(), [&name](const Ref<Behaviour>& one) { return Class::Of(*one).name == name; });
	};
	// An entry in needs is the class name of a Behaviour that has to exist in the scene. An area
	// without needs can be taught in any scene.
	for (AreaTutorials& area : tutorialAreas)
		area.canBeTaught = std::all_of(area.needs.begin(), area.needs.end(), isThere);
}

bool GameTutorialManager::IsDue(const AreaTutorials& area) const {
	// A fromLevel of 0 means no lowest level, and an empty after list means no lessons to learn
	// first.
	return area.canBeTaught && (area.fromLevel == 0 || PlayerDataManager::instance->playerData->playerLevel >= area.fromLevel)
		&& std::all_of(area.after.begin(), area.after.end(), [this](const std::string& other) { return IsAreaTutorialComplete(other); });
}

// Allows the areas that are due to be shown. Action-dependent ones wait until some feature calls SetAreaTutorialToShow().
void GameTutorialManager::CheckDependentTutorialsToShow() {
	for (AreaTutorials& area : tutorialAreas)
		if (!area.isActionDependentTutorial && !area.areaTutorialComplete)
			area.canShowAreaTutorial = IsDue(area);
}

// ---- completing or restarting whole tasks and areas, without rewards

void GameTutorialManager::SetSubTaskToComplete(const std::string& areaId, const std::string& taskId, bool moveOn) {
	for (const std::size_t place : PlacesOf(areaId)) {
		AreaTutorials& area = tutorialAreas[place];
		if (area.areaTutorialComplete)
			return;
		const bool isShown = currentArea == &area;
		// An empty taskId completes the whole area, otherwise just the one task.
		// SaveTutorialData() passes moveOn as false, so that saving doesn't bring up the next
		// lesson.
		if (taskId.empty()) {
			if (moveOn && isShown)
				HideCurrentStep();
			CompleteArea(area);
			for (TutorialTask& task : area.tutorialTasks)
				task.taskComplete = true;
			if (moveOn && isShown)
				CheckToDisplayTutorial();
			return;
		}
		TutorialTask* const task = FindTask(area, taskId);
		if (!task)
			continue;
		if (task->taskComplete)
			return;

		// CurrentStep() has to be asked before the steps are marked; afterwards it would no longer
		// return a step of this task.
		TutorialTask* shownTask = nullptr;
		if (isShown && CurrentStep(&shownTask) && shownTask == task)
			HideCurrentStep();
		for (TutorialSubTask& step : task->subTasks) {
			step.subTaskComplete = true;
			IfThere(step.subTaskUIObject)->Deactivate();
			IfThere(step.subTaskObject)->Deactivate();
		}
		task->taskComplete = true;
		ReportTask(area, *task);
		if (moveOn && isShown)
			MoveOn();
		return;
	}
}

void GameTutorialManager::MarkPreviousTasksComplete(const std::string& areaId, const std::string& taskId) {
	AreaTutorials* const area = FindArea(areaId);
	if (!area || area->areaTutorialComplete || !FindTask(*area, taskId))
		return;
	if (currentArea == area)
		HideCurrentStep();
	// Tasks before taskId are marked on the way to it. The check above matters: with an unknown
	// id, the loop would mark all tasks of the area.
	for (TutorialTask& task : area->tutorialTasks) {
		task.taskComplete = true;
		if (task.taskId != taskId)
			continue;
		if (&task == &area->tutorialTasks.back()) {
			area->canShowAreaTutorial = true;
			CompleteArea(*area);
		}
		if (currentArea == area)
			MoveOn();
		return;
	}
}

void GameTutorialManager::SetAreaTaskToIncomplete(const std::string& areaId, const std::string& taskId) {
	AreaTutorials* const area = FindArea(areaId);
	if (area && !area->areaTutorialComplete)
		if (TutorialTask* const task = FindTask(*area, taskId))
			task->taskComplete = false;
}

// Applies to a half-done task: at least one step must be marked, but not the task itself.
// ShowNextStep() then passes over steps whose results are still there, so the player needn't
// repeat them.
void GameTutorialManager::BeginTaskAnew(const std::string& areaId, const std::string& taskId) {
	AreaTutorials* const area = FindArea(areaId);
	TutorialTask* const task = area && !area->areaTutorialComplete ? FindTask(*area, taskId) : nullptr;
	if (!task || task->taskComplete || std::ranges::none_of(task->subTasks, &TutorialSubTask::subTaskComplete))
		return;
	const bool isShown = currentArea == area;
	if (isShown)
		HideCurrentStep();
	for (TutorialSubTask& step : task->subTasks)
		step.subTaskComplete = false;
	if (isShown)
		ShowNextStep();
}

// Leads the player to the window again if he closed it before he pressed what a lesson shows there.
void GameTutorialManager::OnWindowClosed(const SceneObject& window, bool byAnOrder) {
	TutorialTask* task = nullptr;
	const TutorialSubTask* const step = CurrentStep(&task);
	if (step && byAnOrder && step->actionBtnId == "Cart_Btn") // this step ends when the first box lands
		return;
	// The shown step must point at a button inside the closed window, and its task must start with
	// PC_Press, since beginning anew leads the player back to that first step.
	if (step && step->btnToBeCutOut && step->btnToBeCutOut->IsBelow(window) && task->subTasks.front().actionBtnId == "PC_Press")
		BeginTaskAnew(currentArea->areadId, task->taskId);
}

void GameTutorialManager::SetTutorialAreasToComplete(int count) {
	for (int i = 0; i < count && i < int(tutorialAreas.size()); i++)
		CompleteArea(tutorialAreas[std::size_t(i)]);
}

Routine GameTutorialManager::CheckPreviousProgress(int startIndex) {
	for (int i = int(tutorialAreas.size()) - 1; i > startIndex; i--) {
		AreaTutorials& area = tutorialAreas[std::size_t(i)];
		// A shop that is open already in the game data completes its lesson. Areas up to and
		// including startIndex are left as they are.
		if (area.areadId == "GunShop" && GameController::instance->gameData->gunShopOpenStatus) {
			area.canShowAreaTutorial = true;
			CompleteArea(area);
		}
	}
	co_return;
}

// ---- loading and saving

Routine GameTutorialManager::InitializeTutorial() {
	HidePresentation();
	FindWhatIsNeeded();
	GameController::instance->AddSavingAction({this, &GameTutorialManager::SaveTutorialData});
	const Ref<PlayServicesManager> store = PlayServicesManager::instance;
	const Shared<TutorialSavable> saved = store->FetchData<TutorialSavable>("TutorialData");
	sharedTutorialData = store->FetchOrNew<SharedTutorialSavable>("SharedTutorial");

	for (std::size_t i = 0; i < tutorialAreas.size(); i++) {
		ApplySaved(tutorialAreas[i], saved);
		// Pauses after each second area, so that loading is spread over several frames.
		if (saved && i % 2 == 1)
			Await(NextFrame());
	}
	Await(NextFrame());
	if (saved)
		ApplySharedProgress();
	Await(NextFrame());

	const PlayerData& player = *PlayerDataManager::instance->playerData;
	const bool hasBegun = player.playerXP > 0 || player.playerTotalSpending != 0;
	if (!saved && hasBegun && store->isRescued && store->gameDataDict.Has("PurchasedItems")) // the first lessons ask for what is done already
		SetTutorialAreasToComplete(int(tutorialAreas.size()));
	else if (!saved && !GameConfiguration().firstLesson.empty())
		SkipLessons(GameConfiguration().firstLesson);
	// A save may come during the pauses above. Until this flag is set, SaveTutorialData() returns
	// at once and so can't replace the record with half-loaded lessons.
	isDataInitialized = true;
	CallEvery(replaceSeconds, &GameTutorialManager::ReplaceLostItem);
	CallEvery(checkSeconds, &GameTutorialManager::CheckStep);
	CallEvery(checkSeconds, &GameTutorialManager::CheckProgress);
	CallEvery(aimSeconds, &GameTutorialManager::Aim);
}

void GameTutorialManager::SkipLessons(const std::string& firstLesson) {
	const std::vector<std::size_t>& places = PlacesOf(firstLesson);
	// The index of the first lesson is also the number of areas before it: at index 3, areas 0 to
	// 2 are completed. An unknown name completes all of them.
	SetTutorialAreasToComplete(int(places.empty() ? tutorialAreas.size() : places.front()));
	if (!places.empty())
		return;
	PlayerDataManager::instance->UpdateCash(skippedCash);
	PlayerDataManager::instance->UpdateBlitz(skippedVavod);
}

void GameTutorialManager::ApplySaved(AreaTutorials& area, const Shared<TutorialSavable>& saved) {
	area.canShowAreaTutorial = !area.isActionDependentTutorial;
	if (!saved)
		return;
	for (const Shared<TutorialSavableArea>& entry : saved->areas) {
		if (!entry || entry->areaId != area.areadId)
			continue;
		area.areaTutorialComplete = entry->isTutorialCompleted;
		// Other areas keep the value from above, since CheckDependentTutorialsToShow() works
		// theirs out anew.
		if (area.isActionDependentTutorial)
			area.canShowAreaTutorial = entry->canShowAreaTutorial;
		for (const std::string& taskId : entry->taskIds)
			if (TutorialTask* const task = FindTask(area, taskId))
				task->taskComplete = true;
		return;
	}
}

// Completes each area that was learned on another map, and all before it.
void GameTutorialManager::ApplySharedProgress() {
	for (const Shared<SharedSavableAreas>& shared : sharedTutorialData->areas)
		for (const std::size_t last : PlacesOf(shared->areaId))
			for (std::size_t i = 0; i <= last; i++) {
				// Set directly instead of by CompleteArea(), which may append to the shared list
				// that the outer loop is still walking through.
				tutorialAreas[i].areaTutorialComplete = true;
				for (TutorialTask& task : tutorialAreas[i].tutorialTasks)
					task.taskComplete = true;
			}
}

// Saves which tasks are complete, but not their steps: a task that was left half done begins anew.
void GameTutorialManager::SaveTutorialData(bool saveOnLeaving) {
	if (!isDataInitialized)
		return;
	// Steps aren't saved, so a task whose endsWith step is done would begin anew next time. On
	// leaving, it is therefore completed as a whole, unless an order is under way.
	if (saveOnLeaving && !isOrderUnderWay)
		for (const AreaTutorials& area : tutorialAreas)
			for (const TutorialTask& task : area.tutorialTasks)
				if (!task.endsWith.empty() && IsAreaTutorialComplete(area.areadId, task.endsWith))
					SetSubTaskToComplete(area.areadId, task.taskId, false);

	const Shared<TutorialSavable> record = New<TutorialSavable>();
	record->seesAds = Allows(Permission::SeeAds);
	for (const AreaTutorials& area : tutorialAreas) {
		const Shared<TutorialSavableArea> entry = New<TutorialSavableArea>();
		entry->areaId = area.areadId;
		entry->isTutorialCompleted = area.areaTutorialComplete;
		entry->canShowAreaTutorial = area.canShowAreaTutorial || !area.isActionDependentTutorial;
		for (const TutorialTask& task : area.tutorialTasks)
			if (task.taskComplete)
				entry->taskIds.push_back(task.taskId);
		record->areas.push_back(entry);
	}
	const Ref<PlayServicesManager> store = PlayServicesManager::instance;
	// Fetched before the new record takes its place below.
	const Shared<TutorialSavable> last = store->FetchOrNew<TutorialSavable>("TutorialData");
	for (const Shared<TutorialSavableArea>& entry : last->areas)
		if (PlacesOf(entry->areaId).empty()) // keeps areas that this version of the game doesn't know
			record->areas.push_back(entry);
	store->AddFileInGameData("TutorialData", record);
	store->AddFileInGameData("SharedTutorial", sharedTutorialData);
}
