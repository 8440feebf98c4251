/*
 * Describes the guides as data and declares the manager that pages through them. Guides, areas and
 * the save record are linked only by string ids: a TutorialStep names its area, and
 * TutorialSaveData lists the ids of what was read. Guides are asked for by id, by area or as a
 * sequence, and the three button operations then drive the one that is open.
 */
#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class Fade;
class Image;
class Label;

struct TutorialPage {
	std::string FIELD(description);
	SpriteName FIELD(image);
};

struct TutorialStep {
	// Goes into completedSteps once the guide is read, so a step that is renamed counts as unread
	// again in existing saves.
	std::string FIELD(stepId);
	std::string FIELD(tutorialAreaId);
	std::vector<TutorialPage> FIELD(pages);
	std::string FIELD(nextButtonText);
	std::string FIELD(finalButtonText);
};

// The guides that the player has read, saved under "_TutorialData".
struct TutorialSaveData : Record {
	std::vector<std::string> FIELD(completedSteps);
	std::vector<std::string> FIELD(completedAreas);
};

// The paged guides: short explanations with pictures, each shown once.
class TutorialManager : public Behaviour {
public:
	static inline Ref<TutorialManager> instance;

	std::vector<TutorialStep> FIELD(allTutorialSteps);
	std::string FIELD(lessonBefore); // the area after which the first guide opens by itself
	Ref<SceneObject> FIELD(tutorialPanel);
	Ref<Label> FIELD(descriptionText);
	Ref<Image> FIELD(tutorialImage);
	Ref<SceneObject> FIELD(nextButton);
	Ref<Label> FIELD(nextButtonText);
	Ref<SceneObject> FIELD(previousButton);
	Ref<Label> FIELD(pageIndicatorText);
	float FIELD(panelFadeInDuration) = 0.3f;
	float FIELD(pageTransitionDuration) = 0.2f;
	Ref<Fade> FIELD(canvasGroup);
	Ref<Fade> FIELD(contentCanvasGroup);
	float FIELD(autoStartDelay) = 2;

	Shared<TutorialSaveData> tutorialSaveData;
	// Counts from 0: with three pages, 2 is the last and is shown as "3/3".
	int currentPageIndex = 0;
	// Set a frame after the record is fetched; until then MarkStepComplete only warns and
	// TriggerTutorialCheck does nothing.
	bool isDataInitialized = false;

	void OnCreated() override;

	Routine InitializeTutorialData();
	void PlayCustomerServeTutorial();
	void TriggerTutorialCheck();
	void ShowTutorial(const std::string& stepId, Action<> onComplete = none);
	void ShowTutorialByArea(const std::string& areaId, Action<> onComplete = none);
	void ShowTutorialSequence(std::vector<std::string> stepIds, Action<> onAllComplete = none);
	void MarkStepComplete(const std::string& stepId, const std::string& areaId);
	void CheckAreaCompletion(const std::string& areaId);
	void OnAreaComplete(const std::string& areaId);
	bool IsStepComplete(const std::string& stepId) const;
	bool IsAreaComplete(const std::string& areaId) const;
	int GetAreaProgress(const std::string& areaId) const;
	void ResetStep(const std::string& stepId);
	void ResetArea(const std::string& areaId);
	void ResetAllTutorials();
	void OPERATION(OnNextButtonClicked)();
	void OPERATION(OnPreviousButtonClicked)();
	void OPERATION(OnCloseButtonClicked)();
	void HidePanelImmediately(); // the guide counts as unread, and comes again after the next start
	bool IsPanelVisible() const;

private:
	void ShowTutorialStep(const TutorialStep& step, Action<> onComplete);
	Routine StartServeGuide();
	void FadeTo(Ref<Fade> fade, float from, float to, float seconds, Action<> whenDone);
	void UpdatePageContent();
	void ChangePage(int step);
	bool IsOnLastPage() const;
	void CloseStep(const TutorialStep& step);
	int CountSteps(const std::string& areaId, bool onlyComplete) const;

	// Null while no guide is open, and already during the closing fade, when the buttons must do
	// nothing.
	const TutorialStep* currentStep = nullptr;
	// Runs once, after the open guide was read to its end; closing the guide early doesn't run it.
	Action<> onStepComplete;
	std::vector<std::string> putOff; // guides that were closed before their last page, by their ids
};
