/*
 * Shows one paged guide at a time in a shared panel and records which ones were read.
 * ShowTutorial, ShowTutorialByArea and ShowTutorialSequence look for an unread step, which ends up
 * in ShowTutorialStep as currentStep. The buttons then change the page until the last one closes
 * the panel, records the step, pays XP if its area is finished and runs the caller's action.
 * InitializeTutorialData has to come first, since no step is recorded before it is through.
 * Closing a guide early only puts it off.
 */
#include "game/progression/tutorial/TutorialManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/core/Tween.h"
#include "engine/data/Numbers.h"
#include "engine/ui/Widgets.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/Configuration.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/shell/save/Saved.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(TutorialSaveData)
REGISTER(TutorialManager)

static constexpr int areaXP = 50;
static constexpr const char* serveGuide = "Farm_CustomerServe";

void TutorialManager::OnCreated() {
	if (BecomeInstance(instance))
		FindWidgets(*this);
}

Routine TutorialManager::InitializeTutorialData() {
	const bool isNewGame = !PlayServicesManager::instance->gameDataDict.Has("_TutorialData");
	tutorialSaveData = Saved<TutorialSaveData>("_TutorialData", this);
	// A new game without a first lesson begins with all guides marked as read, so none of them
	// opens.
	if (isNewGame && GameConfiguration().firstLesson == "None")
		for (const TutorialStep& step : allTutorialSteps)
			tutorialSaveData->completedSteps.push_back(step.stepId);
	Await(NextFrame());
	isDataInitialized = true;
	CallAfter(0.5, &TutorialManager::PlayCustomerServeTutorial);
}

// ---- choosing the guide to show

void TutorialManager::PlayCustomerServeTutorial() {
	if ((lessonBefore.empty() || Lesson{lessonBefore}.IsDone()) && !IsStepComplete(serveGuide))
		StartServeGuide();
}

// Opens the first guide after a pause, once the player has closed the panel with his rewards.
Routine TutorialManager::StartServeGuide() {
	Await(Seconds(autoStartDelay));
	Await(Until([] { return !UIController::instance->inGameRewardPanel->IsActive(); }));
	if (!IsStepComplete(serveGuide))
		ShowTutorial(serveGuide);
}

void TutorialManager::TriggerTutorialCheck() {
	if (isDataInitialized)
		PlayCustomerServeTutorial();
}

void TutorialManager::ShowTutorial(const std::string& stepId, Action<> onComplete) {
	// A guide that is read or put off isn't shown, but onComplete still runs at once, so that a
	// sequence goes on to its next guide.
	const bool isDue = !IsStepComplete(stepId) && !Contains(putOff, stepId);
	for (const TutorialStep& step : allTutorialSteps)
		if (step.stepId == stepId && isDue) {
			ShowTutorialStep(step, onComplete);
			return;
		}
	if (isDue)
		LogWarning("Tutorial step '{0}' not found!", stepId);
	onComplete();
}

// Shows only the first unread guide of the area, in list order; onComplete runs after that one, or
// at once if none is left.
void TutorialManager::ShowTutorialByArea(const std::string& areaId, Action<> onComplete) {
	bool hasSteps = false;
	for (const TutorialStep& step : allTutorialSteps) {
		if (step.tutorialAreaId != areaId)
			continue;
		hasSteps = true;
		if (!IsStepComplete(step.stepId)) {
			ShowTutorialStep(step, onComplete);
			return;
		}
	}
	if (!hasSteps)
		LogWarning("No tutorial steps found for area '{0}'", areaId);
	onComplete();
}

// Drops the read guides at the front, shows the next one and passes the rest to itself through the
// completion action. With A, B and C, of which A is read, B is shown and the action keeps only C.
// If the player closes B early, the action doesn't run and the sequence stops there.
void TutorialManager::ShowTutorialSequence(std::vector<std::string> stepIds, Action<> onAllComplete) {
	while (!stepIds.empty() && IsStepComplete(stepIds.front()))
		stepIds.erase(stepIds.begin());
	if (stepIds.empty()) {
		onAllComplete();
		return;
	}
	const std::string next = stepIds.front();
	stepIds.erase(stepIds.begin());
	ShowTutorial(next, {this, [this, stepIds, onAllComplete] { ShowTutorialSequence(stepIds, onAllComplete); }});
}

// ---- the panel

void TutorialManager::ShowTutorialStep(const TutorialStep& step, Action<> onComplete) {
	if (step.pages.empty()) {
		LogError("Tutorial step '{0}' has no pages!", step.stepId);
		return;
	}
	// Points into allTutorialSteps, so that list must not change while a guide is open.
	currentStep = &step;
	currentPageIndex = 0;
	onStepComplete = onComplete;
	tutorialPanel->Activate();
	UpdatePageContent();
	FadeTo(canvasGroup, 0, 1, panelFadeInDuration, none);
}

// Without a Fade, whenDone runs at once, so paging and closing also work in a panel that has none.
void TutorialManager::FadeTo(Ref<Fade> fade, float from, float to, float seconds, Action<> whenDone) {
	if (!fade) {
		whenDone();
		return;
	}
	fade->opacity = from;
	Change(fade->Object(), from, to, seconds, {fade, [fade](float opacity) { fade->opacity = opacity; }}).Then(whenDone);
}

void TutorialManager::UpdatePageContent() {
	// A page change calls this after its fade, by which time the player may have closed the guide.
	if (!currentStep || currentPageIndex < 0 || currentPageIndex >= int(currentStep->pages.size()))
		return;
	const TutorialPage& page = currentStep->pages[std::size_t(currentPageIndex)];
	ShowLocalized(descriptionText, page.description);
	tutorialImage->Object()->Activate(!page.image.IsEmpty());
	if (!page.image.IsEmpty())
		tutorialImage->Show(page.image);
	ShowLocalized(nextButtonText, IsOnLastPage() ? currentStep->finalButtonText : currentStep->nextButtonText);
	IfThere(previousButton)->Activate(currentPageIndex > 0);
	ShowPlain(pageIndicatorText, Format("{0}/{1}", currentPageIndex + 1, currentStep->pages.size()));
}

bool TutorialManager::IsOnLastPage() const {
	return currentPageIndex + 1 == int(currentStep->pages.size());
}

void TutorialManager::OnNextButtonClicked() {
	if (!currentStep)
		return;
	// currentStep is cleared before the fade begins, so further clicks during it do nothing; the
	// action keeps the step for CloseStep.
	if (IsOnLastPage())
		FadeTo(canvasGroup, 1, 0, panelFadeInDuration, {this, [this, read = std::exchange(currentStep, nullptr)] { CloseStep(*read); }});
	else
		ChangePage(1);
}

void TutorialManager::OnCloseButtonClicked() {
	if (!currentStep)
		return;
	if (IsOnLastPage())
		OnNextButtonClicked();
	else
		HidePanelImmediately();
}

void TutorialManager::OnPreviousButtonClicked() {
	if (currentStep && currentPageIndex > 0)
		ChangePage(-1);
}

// The index changes at once, but the text only when the old page has faded out; a click in between
// already counts from the new index.
void TutorialManager::ChangePage(int step) {
	currentPageIndex += step;
	FadeTo(contentCanvasGroup, 1, 0, pageTransitionDuration, {this, [this] {
		UpdatePageContent();
		FadeTo(contentCanvasGroup, 0, 1, pageTransitionDuration, none);
	}});
}

void TutorialManager::CloseStep(const TutorialStep& step) {
	tutorialPanel->Deactivate();
	MarkStepComplete(step.stepId, step.tutorialAreaId);
	// The action is taken out before it runs, since it may open the next guide, which stores its
	// own action here.
	std::exchange(onStepComplete, none)();
}

void TutorialManager::HidePanelImmediately() {
	tutorialPanel->Deactivate();
	if (currentStep)
		putOff.push_back(std::exchange(currentStep, nullptr)->stepId);
}

bool TutorialManager::IsPanelVisible() const {
	return tutorialPanel->IsActive();
}

// ---- guides that were read

void TutorialManager::MarkStepComplete(const std::string& stepId, const std::string& areaId) {
	if (!isDataInitialized) {
		LogWarning("TutorialManager not initialized yet!");
		return;
	}
	if (IsStepComplete(stepId))
		return;
	tutorialSaveData->completedSteps.push_back(stepId);
	if (!areaId.empty())
		CheckAreaCompletion(areaId);
}

void TutorialManager::CheckAreaCompletion(const std::string& areaId) {
	if (IsAreaComplete(areaId) || CountSteps(areaId, true) < CountSteps(areaId, false))
		return;
	tutorialSaveData->completedAreas.push_back(areaId);
	OnAreaComplete(areaId);
}

// The message spells out the 50, so it has to change together with areaXP.
void TutorialManager::OnAreaComplete(const std::string& areaId) {
	EarnXP(areaXP);
	Say(Format("Tutorial '{0}' Complete! +50 XP", areaId));
}

bool TutorialManager::IsStepComplete(const std::string& stepId) const {
	return tutorialSaveData && Contains(tutorialSaveData->completedSteps, stepId);
}

bool TutorialManager::IsAreaComplete(const std::string& areaId) const {
	return tutorialSaveData && Contains(tutorialSaveData->completedAreas, areaId);
}

int TutorialManager::CountSteps(const std::string& areaId, bool onlyComplete) const {
	return int(std::count_if(allTutorialSteps.begin(), allTutorialSteps.end(), [&](const TutorialStep& step) {
		return step.tutorialAreaId == areaId && (!onlyComplete || IsStepComplete(step.stepId));
	}));
}

// An area without guides gives 0 and avoids a division by zero. With 1 of 8 read, 12.5 is rounded
// to the even 12.
int TutorialManager::GetAreaProgress(const std::string& areaId) const {
	const int all = CountSteps(areaId, false);
	return all == 0 ? 0 : int(RoundHalfToEven(100.0 * CountSteps(areaId, true) / all));
}

// Leaves the area in completedAreas, so reading the guide again doesn't earn its XP twice.
void TutorialManager::ResetStep(const std::string& stepId) {
	std::erase(tutorialSaveData->completedSteps, stepId);
}

void TutorialManager::ResetArea(const std::string& areaId) {
	std::erase(tutorialSaveData->completedAreas, areaId);
	for (const TutorialStep& step : allTutorialSteps)
		if (step.tutorialAreaId == areaId)
			ResetStep(step.stepId);
}

void TutorialManager::ResetAllTutorials() {
	tutorialSaveData->completedSteps.clear();
	tutorialSaveData->completedAreas.clear();
}
