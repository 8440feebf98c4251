#pragma once
#include "engine/core/Behaviour.h"
#include "game/progression/tutorial/ObjectiveReward.h"
#include "game/shell/Permissions.h"

#include <unordered_map>

class ItemDatabase;
class Label;
class Image;

// One step of a task: what the player has to do, and how the game points at it.
struct TutorialSubTask {
	std::string FIELD(subTaskId);
	std::string FIELD(actionBtnId);
	std::string FIELD(taskInstruction);
	std::string FIELD(questHeading) = "Tutorial";
	std::string FIELD(questInstruction);
	std::string FIELD(keysInstruction); // replaces the instruction for a player with mouse and keys
	std::string FIELD(overlayTapInstruction) = "Tap To Continue";
	bool FIELD(subTaskComplete) = false;
	bool FIELD(displayNavigationToTarget) = false;
	bool FIELD(displayUIOverlayScreen) = false;
	bool FIELD(enableScreenTap) = false;
	bool FIELD(fadeOverlayScreen) = false;
	bool FIELD(displayOverlayInstruction) = false;
	bool FIELD(updateQuestInstruction) = true; // true: the quest card shows questInstruction, if there is one
	bool FIELD(displayQuestOnTop) = true;
	bool FIELD(displayHandAnim) = false;
	bool FIELD(isTapPressedAnim) = true; // false: the hand only points
	bool FIELD(unchildhandAnim) = false;
	bool FIELD(delayCutOut) = false;
	bool FIELD(delayNavigate) = false;
	bool FIELD(fireSubTaskEvent) = false;
	std::string FIELD(dynamicBtnId);
	std::string FIELD(dynamicItemId);
	std::string FIELD(carriedItemId); // what the player has to bring to the target
	std::vector<std::string> FIELD(doneWith); // such as "CrateItemEgg": the step is done as soon as all these things are there
	Ref<SceneObject> FIELD(taskTarget); // where the arrow points while there is no such thing as dynamicItemId
	Ref<SceneObject> foundItem;         // what dynamicItemId has found last
	Ref<SceneObject> FIELD(btnToBeCutOut);
	Ref<SceneObject> FIELD(subTaskUIObject);
	Ref<SceneObject> FIELD(subTaskObject);
	bool FIELD(isDrawPath) = false;
	bool FIELD(isLedByTool) = false; // true: the guide line of the tool in hand comes first, such as the brush's to a forgotten wall
	std::vector<Permission> FIELD(opens); // what the player may do once this step and all before it in its area are done
	std::vector<Permission> FIELD(closes); // what the player may no longer do once this step and all before it in its area are done
};

struct TutorialTask {
	std::string FIELD(taskId);
	std::string FIELD(taskHeading);
	bool FIELD(taskComplete) = false;
	bool FIELD(sendFirebaseEvent) = false;
	std::string FIELD(neededItem); // such as "Furniture_0_4": while the task is open, a player who has none left gets another one
	bool FIELD(mustStayDone) = false; // true: a step comes back if the player undoes what it names in `doneWith`
	std::string FIELD(endsWith);   // id of another task, such as an order: once that is done and no truck is on its way, leaving the game completes this task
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
	std::vector<std::string> FIELD(needs); // classes such as "SuperStoreManager"; on a map without them, the area isn't shown and closes nothing
	std::vector<TutorialTask> FIELD(tutorialTasks);
	bool canBeTaught = true; // the map has all classes in `needs`
};

struct SharedTutorialSavable;
struct TutorialSavable;

// Leads a new player step by step. Most features ask it whether lessons allow them yet.
class GameTutorialManager : public Behaviour, public GivesPermissions {
public:
	static inline Ref<GameTutorialManager> instance;

	// ---- progress, and what lessons allow (GameTutorialManager.cpp)

	std::vector<AreaTutorials> FIELD(tutorialAreas);
	AreaTutorials* currentArea = nullptr; // one of tutorialAreas; nullptr: none is shown
	bool isDataInitialized = false;
	bool isTutorialComplete = false;
	Shared<SharedTutorialSavable> sharedTutorialData;
	Event<std::string> onAreaLeft; // raised with the id of the shown area, before the next one is chosen
	Event<Ref<ItemDatabase>, int> onItemGiven; // raised when the player gets an item as a reward; int: the number of boxes
	bool isOrderUnderWay = false; // a truck is bringing something

	void OnCreated() override;

	bool Allows(Permission permission) const override;
	bool IsAreaTutorialComplete(const std::string& areaId) const; // has to be fast, since many behaviours call it in every frame
	bool IsAreaTutorialComplete(const std::string& areaId, const std::string& taskId, const std::string& subTaskId = "") const;
	bool IsShown(const std::string& areaId, const std::string& taskId) const;
	TutorialSubTask* CurrentStep(TutorialTask** taskOfStep = nullptr) const; // returns nullptr while no lesson is shown
	void OnSubTaskComplete(const std::string& taskId, const std::string& subTaskId, const std::string& areaId = "", Action<> onComplete = none);
	void OnActionBtnPressed(const std::string& actionId, Action<> onComplete = none);
	void SetSubTaskToComplete(const std::string& areaId, const std::string& taskId, bool moveOn);
	void MarkPreviousTasksComplete(const std::string& areaId, const std::string& taskId);
	void SetAreaTutorialToShow(const std::string& areaId);
	void CheckToDisplayTutorial();
	void CheckDependentTutorialsToShow();
	std::string GetActiveTutorialId() const;
	bool IsLearning() const; // returns whether the player follows the shown lesson, and doesn't do other things
	int IsAnyActiveTutorial() const; // returns 0: no area is shown, 1: an ordinary one, 2: a high-priority one
	Routine InitializeTutorial();
	void SaveTutorialData(bool saveOnLeaving);
	void OnTutorialInstructionRead(const std::string& subTaskId);
	void OPERATION(OnTutorialInstructionTapped)();
	void SetAreaTaskToIncomplete(const std::string& areaId, const std::string& taskId);
	void BeginTaskAnew(const std::string& areaId, const std::string& taskId); // does nothing for a complete task
	void OnWindowClosed(const SceneObject& window, bool byAnOrder = false); // call it for the computer and its windows
	void SetTutorialAreasToComplete(int count);
	Routine CheckPreviousProgress(int startIndex);

	// ---- how a step is shown (TutorialPresentation.cpp)

	Ref<SceneObject> FIELD(handAnimDefaultParent);
	Ref<SceneObject> FIELD(tutorialOverlayPanel);
	Ref<SceneObject> FIELD(overlayTapPanel);
	Ref<SceneObject> FIELD(cutOutObject);
	Ref<SceneObject> FIELD(cutOutCard); // a second hole in the dark, over the card that opens the same page as the lit tab
	Ref<SceneObject> FIELD(animHandObj);
	Ref<SceneObject> FIELD(overlayInstructionCntnr);
	Ref<Label> FIELD(overlayInstructionTxt);
	Ref<Label> FIELD(overlayInstructionTapPress);
	Ref<SceneObject> FIELD(cutOutObjectParent);
	Ref<SceneObject> FIELD(targetPointer);
	Ref<SceneObject> FIELD(targetArrow);

	// The targets of the step's arrow, line and hand; none: it isn't shown. GuideLine draws the line, and LessonHand the hand.
	Ref<SceneObject> pointerTarget, lineTarget, handTarget;
	float handAngle = 0;          // degrees: 0 points right, 90 up
	bool isHandFollowing = false; // the hand stays at its button, which may move in a list
	bool isThingMissing = false;  // the player doesn't hold what the step asks to bring

	void OnEveryFrame() override;
	void DisplaySubTask(TutorialSubTask& step);
	void SetCutOutImageToTarget(Ref<SceneObject> target);
	void SetHandAnimToTarget(Ref<SceneObject> target, const std::string& animation, bool unchild);
	void UpdateTargetPointer(Ref<SceneObject> target, bool forceShow);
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
	bool IsDoneAlready(const TutorialSubTask& step) const;
	void PassDoneSteps(TutorialTask& task) const;
	bool ReopenUndoneSteps(TutorialTask& task) const;
	bool ReopenUndoneTasks();
	void CheckStep();
	bool ShowNextStep();
	void MoveOn();
	void CompleteArea(AreaTutorials& area);
	void ApplySaved(AreaTutorials& area, const Shared<TutorialSavable>& saved);
	void ApplySharedProgress();
	void SkipLessons(const std::string& firstLesson);

	void ShowQuest(const TutorialSubTask& step);
	void FindButton(TutorialSubTask& step) const;
	Ref<SceneObject> FindTarget(TutorialSubTask& step) const;
	bool HoldsWhatItNeeds(const TutorialSubTask& step) const;
	Ref<SceneObject> FindThingToFetch(const TutorialSubTask& step) const;
	void Aim();
	void CheckProgress();
	void FitPointer();
	void ShowCutOut(const TutorialSubTask& step);
	void Darken(float opacity);
	Routine SetDelayedCutoutTarget(Ref<SceneObject> target);
	void FitCutOut();
	void FitSpeech();
	void HidePresentation();
	void HideStep(const TutorialSubTask& step);
	void HideCurrentStep();

	std::unordered_map<std::string, std::vector<std::size_t>> placesOfAreas; // indices in tutorialAreas, by area id
	float stepSeconds = 0;    // seconds since the step was shown, or since the player last made progress in it
	std::string progressLine; // text of the progress line at the last check; a new text counts as progress
	double lastDark = -1;     // real time at which the screen was last dark
	Routine navigationDelay, delayedCutout;
	Ref<SceneObject> cutOutTarget, darkFor;
	float speechHeight = 0; // offset of the speech box, as content sets it
	bool isDark = false;
};

// Finds the thing that a lesson's step names, such as "CrateItemEgg", by asking all LessonTargets. If there is none, `target` stays as it was.
void FindLessonItem(const SceneObject& scene, const std::string& id, Ref<SceneObject>& target);
