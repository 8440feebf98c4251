#pragma once
#include "engine/core/Behaviour.h"
#include "game/progression/tutorial/ObjectiveReward.h"
#include "game/shell/Permissions.h"

#include <unordered_map>

class ItemDatabase;
class Label;
class LineDrawer;
class Image;

// One step of a task: what the player has to do, and how the game points at it.
struct TutorialSubTask {
	std::string FIELD(subTaskId);
	std::string FIELD(actionBtnId);
	std::string FIELD(taskInstruction);
	std::string FIELD(questHeading) = "Tutorial";
	std::string FIELD(questInstruction);
	std::string FIELD(keysInstruction); // in place of either, for who plays with mouse and keys
	std::string FIELD(overlayTapInstruction) = "Tap To Continue";
	bool FIELD(subTaskComplete) = false;
	bool FIELD(displayNavigationToTarget) = false;
	bool FIELD(displayUIOverlayScreen) = false;
	bool FIELD(enableScreenTap) = false;
	bool FIELD(fadeOverlayScreen) = false;
	bool FIELD(displayOverlayInstruction) = false;
	bool FIELD(updateQuestInstruction) = false;
	bool FIELD(displayQuestOnTop) = true;
	bool FIELD(displayHandAnim) = false;
	bool FIELD(isTapPressedAnim) = false;
	bool FIELD(unchildhandAnim) = false;
	bool FIELD(delayCutOut) = false;
	bool FIELD(delayNavigate) = false;
	bool FIELD(fireSubTaskEvent) = false;
	std::string FIELD(dynamicBtnId);
	std::string FIELD(dynamicItemId);
	std::string FIELD(carriedItemId); // what the player brings to the target
	std::vector<std::string> FIELD(doneWith); // "CrateItemEgg": with all this there, the step is done
	Ref<SceneObject> FIELD(taskTarget);
	Ref<SceneObject> FIELD(btnToBeCutOut);
	Ref<SceneObject> FIELD(subTaskUIObject);
	Ref<SceneObject> FIELD(subTaskObject);
	bool FIELD(isDrawPath) = false;
	bool FIELD(isLedByTool) = false; // the path gives way to that of the tool in the hand, such as the brush's to a forgotten wall
	std::vector<Permission> FIELD(opens); // once the step is done, and all before it in its area
	std::vector<Permission> FIELD(closes);
};

struct TutorialTask {
	std::string FIELD(taskId);
	std::string FIELD(taskHeading);
	bool FIELD(taskComplete) = false;
	bool FIELD(sendFirebaseEvent) = false;
	std::string FIELD(neededItem); // "Furniture_0_4": while the task is open, who has none left gets another one
	std::string FIELD(endsWith);   // another task of its area: this one waits for what comes by itself after a restart
	std::vector<ObjectiveReward> FIELD(taskCompleteRewards);
	std::vector<TutorialSubTask> FIELD(subTasks);
};

struct AreaTutorials {
	std::string FIELD(areadId);
	std::string FIELD(tutorialHeading);
	bool FIELD(shareProgressToEnvs) = false;
	bool FIELD(areaTutorialComplete) = false;
	bool FIELD(canShowAreaTutorial) = false;
	bool FIELD(isActionDependentTutorial) = false;
	bool FIELD(highPriorityTutorial) = true;
	int FIELD(fromLevel) = 0;
	std::vector<std::string> FIELD(after); // areas that must be complete
	std::vector<std::string> FIELD(needs); // classes, such as "SuperStoreManager": until they stand on the map, it waits and closes nothing
	std::vector<TutorialTask> FIELD(tutorialTasks);
	bool canBeTaught = true; // all that it needs is there
};

struct SharedTutorialSavable;
struct TutorialSavable;

// Leads a new player step by step, and is the gate that most features ask before they act.
class GameTutorialManager : public Behaviour, public GivesPermissions {
public:
	static inline Ref<GameTutorialManager> instance;

	// ---- progress and gate (GameTutorialManager.cpp)

	std::vector<AreaTutorials> FIELD(tutorialAreas);
	AreaTutorials* currentArea = nullptr; // one of tutorialAreas, or none is shown
	bool isDataInitialized = false;
	bool isTutorialComplete = false;
	Shared<SharedTutorialSavable> sharedTutorialData;
	Event<std::string> onAreaLeft; // its lessons are over, or others come first
	Event<Ref<ItemDatabase>, int> onItemGiven; // so many boxes of it, as a reward
	bool isOrderUnderWay = false; // a truck is bringing one

	void OnCreated() override;

	bool Allows(Permission permission) const override;
	bool IsAreaTutorialComplete(const std::string& areaId) const; // asked every frame by many
	bool IsAreaTutorialComplete(const std::string& areaId, const std::string& taskId, const std::string& subTaskId = "") const;
	bool IsShown(const std::string& areaId, const std::string& taskId) const;
	void OnSubTaskComplete(const std::string& taskId, const std::string& subTaskId, const std::string& areaId = "", Action<> onComplete = none);
	void OnActionBtnPressed(const std::string& actionId, Action<> onComplete = none);
	void SetSubTaskToComplete(const std::string& areaId, const std::string& taskId, bool moveOn);
	void MarkPreviousTasksComplete(const std::string& areaId, const std::string& taskId);
	void SetAreaTutorialToShow(const std::string& areaId);
	void CheckToDisplayTutorial();
	void CheckDependentTutorialsToShow();
	std::string GetActiveTutorialId() const;
	bool IsLearning() const; // he follows a lesson: something came of it not long ago
	int IsAnyActiveTutorial() const; // 0 none, 1 an ordinary area, 2 a high-priority one
	Routine InitializeTutorial();
	void SaveTutorialData(bool saveOnLeaving);
	void OnTutorialInstructionRead(const std::string& subTaskId);
	void OPERATION(OnTutorialInstructionTapped)();
	void SetAreaTaskToIncomplete(const std::string& areaId, const std::string& taskId);
	void BeginTaskAnew(const std::string& areaId, const std::string& taskId); // unless it is complete
	void OnComputerClosed(bool byAnOrder = false);
	void SetTutorialAreasToComplete(int count);
	Routine CheckPreviousProgress(int startIndex);

	// ---- how a step is shown (TutorialPresentation.cpp)

	Ref<SceneObject> FIELD(handAnimDefaultParent);
	Ref<SceneObject> FIELD(tutorialOverlayPanel);
	Ref<SceneObject> FIELD(overlayTapPanel);
	Ref<SceneObject> FIELD(cutOutObject);
	Ref<SceneObject> FIELD(cutOutCard); // a second hole, over the card that says and does the same as a tab
	Ref<SceneObject> FIELD(animHandObj);
	Ref<SceneObject> FIELD(overlayInstructionCntnr);
	Ref<Label> FIELD(overlayInstructionTxt);
	Ref<Label> FIELD(overlayInstructionTapPress);
	Ref<SceneObject> FIELD(cutOutObjectParent);
	Ref<SceneObject> FIELD(targetPointer);
	Ref<SceneObject> FIELD(targetArrow);
	Ref<LineDrawer> FIELD(guideLine);

	void OnEveryFrame() override;
	void DisplaySubTask(TutorialSubTask& step);
	void OnBoxLanded(); // the step may be waiting for it
	void ShowQuestAgain(); // after something else stood on the card
	bool HasBroughtWhatItNeeds(const std::string& subTaskId);
	void SetCutOutImageToTarget(Ref<SceneObject> target);
	void SetHandAnimToTarget(Ref<SceneObject> target, const std::string& animation, bool unchild);
	void UpdateTargetPointer(Ref<SceneObject> target, bool forceShow);
	void LeadTo(Ref<SceneObject> place); // as long as he carries what belongs there, and unless a lesson leads him; none: no longer
	void UpdateHandPointTarget(Ref<SceneObject> target, const std::string& animation, bool cutOut, bool forceShow);
	Routine NavigationDelay(Ref<SceneObject> target);

	// ---- rewards (TutorialRewards.cpp)

	std::vector<ObjectiveReward> givenObjectiveRewards;

	void ApplyTaskReward(const std::string& areaId, int taskIndex);
	void OnSuccessDoubleReward(std::string message);
	void ReplaceLostItem();

private:
	const std::vector<std::size_t>& PlacesOf(const std::string& areaId) const;
	AreaTutorials* FindArea(const std::string& areaId);
	void FindWhatIsNeeded();
	bool IsDue(const AreaTutorials& area) const;
	TutorialSubTask* CurrentStep(TutorialTask** taskOfStep = nullptr) const;
	bool IsDoneAlready(const TutorialSubTask& step) const;
	void PassDoneSteps(TutorialTask& task) const;
	void CheckStep();
	bool ShowNextStep();
	void MoveOn();
	void CompleteArea(AreaTutorials& area);
	void ApplySaved(AreaTutorials& area, const Shared<TutorialSavable>& saved);
	void ApplySharedProgress();
	void SkipLessons(const std::string& firstLesson);

	void ShowQuest(const TutorialSubTask& step);
	void FindDynamicTargets(TutorialSubTask& step);
	Ref<SceneObject> TargetOf(const TutorialSubTask& step) const;
	bool HoldsWhatItNeeds(const TutorialSubTask& step) const; // LessonGuide.cpp
	void PointAt(const TutorialSubTask& step);
	void PointAgainWhenHandsChange();
	void NoteProgress();
	void PointAtNext();
	void FitPointer();
	void DrawGuideLine(Ref<SceneObject> target);
	void UpdateGuideLine(); // game/player/interaction/LessonGuide.cpp, as IsTimeForHand
	void StopGuideLine();
	void ShowCutOut(const TutorialSubTask& step);
	void Darken(float opacity);
	Routine SetDelayedCutoutTarget(Ref<SceneObject> target);
	void FitCutOut();
	void FitSpeech();
	void FreeMouseFor(Ref<SceneObject> button);
	void FreeMouse();
	void TakeMouseBack();
	void FitHand();
	bool IsTimeForHand() const;
	void HidePresentation();
	void HideStep(const TutorialSubTask& step);
	void HideCurrentStep();

	std::unordered_map<std::string, std::vector<std::size_t>> placesOfAreas; // in the list
	float stepSeconds = 0; // since it was shown, or something came of it
	std::string lineLeft;  // what was left to do then
	double lastDark = -1;  // when the screen was, in real time
	Routine navigationDelay, delayedCutout;
	Ref<SceneObject> guideTarget, cutOutTarget, handTarget, pointerTarget, darkFor;
	Ref<SceneObject> pointedAt; // by the hand
	bool hasFreedMouse = false; // to press that
	float handAngle = 0, speechHeight = 0; // as the screen has it
	bool isHandFollowing = false, isDark = false, wereHandsFull = false, isLedWithThing = false;
};

// What a step names and a business has: "Crate_Packaging_0_0". Without it the target stays as it was.
void FindLessonItem(const SceneObject& scene, const std::string& id, Ref<SceneObject>& target);
