/*
 * Drives the strip of waiting customers, the task list of an area and the strip of running timers.
 * A press unfolds a strip and starts a routine that folds it again after a few seconds; the
 * routine is kept in a member, so folding it earlier can stop it. Progress texts and task lists
 * both end in ListProgressTasks, which reuses its rows.
 */
#include "game/ui/UIController.h"

#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"
#include "game/shell/app/GameController.h"
#include "game/shell/language/ShowLocalized.h"

#include <algorithm>

static constexpr float stripRowWidth = 80, stripMinWidth = 20, stripMaxWidth = 180, stripHeight = 60;
static constexpr double stripSeconds = 3;
static constexpr Colour done{0, 1, 0, 1}, open{1, 1, 1, 1};

static int CountActive(Ref<SceneObject> parent, int most) {
	int count = 0;
	for (const Ref<SceneObject>& child : parent->Children())
		count += child->IsActive();
	// The limit caps the result: five active children with a limit of 3 count as 3.
	return std::min(count, most);
}

static void PlayStrip(Ref<SceneObject> button, const char* state) {
	// A button without an Animator is simply left as it is.
	IfThere(button->Find<Animator>())->Play(state);
}

// ---- customers waiting elsewhere

void UIController::UpdateBusinessAlertText(int val, BusinessCustomerType type) {
	// Only the first display of this type is updated, and a type without a display changes
	// nothing.
	for (const BusinessCustomerDisplay& display : businessDisplays)
		if (display.businessType == type) {
			ShowPlain(display.businessCustomerCount, ToText(val));
			// Must come before the next line, which counts the active rows to decide whether the
			// strip stays and how wide it is.
			display.businessDisplayCntnr->Activate(val > 0);
			val < 1 ? CheckToDisableBusinessContainer() : EnableBusinessContainerBtn();
			return;
		}
}

void UIController::EnableBusinessContainerBtn() {
	businessAlertBtn->Activate();
	businessAlertIcon->Activate();
	ResizeBusinessScroll();
}

void UIController::CheckToDisableBusinessContainer() {
	// A limit of 1 is enough here, since the question is only whether any row is left.
	if (CountActive(businessCntnrContent, 1) > 0) {
		businessAlertBtn->Activate();
		ResizeBusinessScroll();
	} else {
		// Goes back to its default look before it is hidden, so the next alert doesn't find it
		// unfolded.
		PlayStrip(businessAlertBtn, "Dynamic Container Default");
		businessAlertBtn->Deactivate();
	}
}

void UIController::ResizeBusinessScroll() {
	// One row gives 80 and two give 160. Three would give 240 and are cut to 180, while none gives
	// the least width of 20.
	const float width = float(CountActive(businessCntnrContent, 3)) * stripRowWidth;
	businessCntnrScroll->Find<Rect>()->size = {std::clamp(width, stripMinWidth, stripMaxWidth), stripHeight};
}

void UIController::BusinessAlertBtnPressed() {
	businessAlertIcon->Deactivate();
	PlayStrip(businessAlertBtn, "Dynamic Container On");
	disableBusinessAlertRoutine = DisableBusinessContainerRoutine();
}

Routine UIController::DisableBusinessContainerRoutine() {
	Await(Seconds(stripSeconds));
	// The routine lets go of itself first, because DisableBusinessAlerts stops whatever this
	// member holds, and that would be the routine still running.
	disableBusinessAlertRoutine = {};
	DisableBusinessAlerts();
}

void UIController::DisableBusinessAlerts() {
	PlayStrip(businessAlertBtn, "Dynamic Container Off");
	businessAlertIcon->Deactivate();
	disableBusinessAlertRoutine.Stop();
}

// ---- what is left to do in the area where the player stands

void UIController::CollapseProgressTasks() {
	if (!areaProgressTasksDisplayed)
		return;
	areaProgressCntnr->Find<Animator>()->SetFlag("MoveIn", false);
	areaProgressTasksDisplayed = false;
}

void UIController::SetAreaProgress(const std::string& txt, bool enable, int completedCount, int totalCount) {
	// No space is added, so `txt` must bring its own: "Beds " with 2 and 5 becomes "Beds 2/5".
	UpdateGameProgressText(enable, Format("{0}{1}/{2}", txt, completedCount, totalCount));
}

void UIController::SetPoolProgress(const std::string& txt, bool enable, int completedCount, int totalCount) {
	SetAreaProgress(txt, enable, completedCount, totalCount);
}

void UIController::SetGymProgress(const std::string& txt, bool enable, int completedCount, int totalCount) {
	SetAreaProgress(txt, enable, completedCount, totalCount);
}

void UIController::UpdateGameProgressText(bool enable, const std::string& progressText) {
	CollapseProgressTasks();
	areaProgressCntnr->Activate(enable);
	ShowLocalized(areaProgressText, progressText);
	// An empty list hides the arrow and all rows, so the tasks of an earlier list don't stay under
	// the new text.
	ListProgressTasks({});
}

void UIController::UpdateAreaProgressBar(int currentIndex, const std::vector<Shared<AreaProgressTask>>& tasks) {
	// An index outside the list, such as -1 or the list's size, means that there is no current
	// task, and the bar is hidden.
	if (currentIndex < 0 || currentIndex >= int(tasks.size()))
		DisableProgressBar();
	else
		UpdateAreaProgressBar(tasks[std::size_t(currentIndex)]->taskText, tasks);
}

void UIController::UpdateAreaProgressBar(const std::string& instruction, const std::vector<Shared<AreaProgressTask>>& tasks) {
	// A bar that was hidden comes back folded. One in view keeps its state, so an update doesn't
	// close a list that the player has open.
	if (!areaProgressCntnr->IsActive())
		CollapseProgressTasks();
	areaProgressCntnr->Activate();
	ShowLocalized(areaProgressText, instruction);
	ListProgressTasks(tasks);
}

void UIController::ListProgressTasks(const std::vector<Shared<AreaProgressTask>>& tasks) {
	areaProgressArrow->Activate(!tasks.empty());
	for (int i = 0; i < int(tasks.size()); i++) {
		// Rows are reused by their position, and one is spawned only where the content has no
		// child yet.
		Ref<SceneObject> row = areaProgressTasksContent->Child(i);
		if (!row)
			row = Spawn(areaProgressTextBar->Object(), areaProgressTasksContent);
		row->Activate();
		const Shared<AreaProgressTask>& task = tasks[std::size_t(i)];
		ShowLocalized(row->Find<Label>(), task->taskText);
		// Set in both cases, since a reused row may still have the colour of another task.
		row->Find<Label>()->colour = task->isTaskComplete ? done : open;
	}
	// Surplus rows are hidden and kept for later: with five rows and three tasks, rows 3 and 4 go.
	for (int i = int(tasks.size()); i < areaProgressTasksContent->ChildCount(); i++)
		areaProgressTasksContent->Child(i)->Deactivate();
}

void UIController::DisableProgressBar() {
	areaProgressCntnr->Deactivate();
}

// ---- running timers

void UIController::EnableTimerContainerBtn() {
	timerCntnrBtn->Activate();
	timerIndicaterIcon->Activate();
}

void UIController::CheckToDisableTimerContainer() {
	// The button stays while at least two children of the strip are active; a single one doesn't
	// keep it.
	if (CountActive(timerCntnrBtn->Child("strip"), 2) >= 2)
		return;
	PlayStrip(timerCntnrBtn, "Dynamic Container Default");
	timerCntnrBtn->Deactivate();
}

void UIController::TimerContainerBtnPressed() {
	timerIndicaterIcon->Deactivate();
	PlayStrip(timerCntnrBtn, "Dynamic Container On");
	disableTimerContainerRoutine = DisableTimerContainerRoutine();
}

// Folds the timers after a moment, but not during a robbery: its clock is seen all the time.
Routine UIController::DisableTimerContainerRoutine() {
	Await(Seconds(stripSeconds));
	// A missing clock counts as no robbery. If a robbery outlasts the first wait, the strip folds
	// as soon as the clock is hidden.
	Await(Until([this] { return !theifTimeContainer || !theifTimeContainer->IsActive(); }));
	// Cleared before the call below, which would otherwise stop this routine from within itself.
	disableTimerContainerRoutine = {};
	DisableTimerContainer();
}

void UIController::DisableTimerContainer() {
	PlayStrip(timerCntnrBtn, "Dynamic Container Off");
	timerIndicaterIcon->Deactivate();
	disableTimerContainerRoutine.Stop();
}
