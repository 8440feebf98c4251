/*
 * Draws the card with the current goal's tasks and rewards, and slides it in or out. The goal
 * manager calls in when a goal starts or a task advances, while OnEveryFrame() decides by itself
 * whether the card may be seen. The drawing methods read currentObjective without a check, so they
 * may be called only while a goal is current.
 */
#include "game/progression/GameObjectiveUIManager.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/Rewards.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

REGISTER(GameObjectiveUIManager)

static constexpr Colour done{0, 1, 0, 1}, open{1, 1, 1, 1};

void GameObjectiveUIManager::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

void GameObjectiveUIManager::OnUpdateNewObjective() {
	ShowTasks();
	ShowLocalized(objectiveRewardTxt, Format("<color=#34FF00>REWARDS: </color>{0}", RewardText(GameObjectiveManager::instance->currentObjective->rewards)));
}

// Lists the tasks, the open ones first.
void GameObjectiveUIManager::ShowTasks() {
	const Ref<GameObjectiveManager> goals = GameObjectiveManager::instance;
	int row = 0;
	// Two passes over the same tasks, first for open and then for complete ones; row runs on
	// through both.
	for (const bool isDone : {false, true})
		for (const ObjectiveTask& task : goals->currentObjective->objectiveTasks) {
			const int count = goals->CountOf(task);
			if ((count >= task.requiredAmount) != isDone)
				continue;
			// Lines left from earlier goals are used first, and a new one is made only when they
			// run out.
			if (row == objectiveTasksCntnrList->ChildCount())
				Spawn(objectiveTaskTemplateRef, objectiveTasksCntnrList);
			const Ref<SceneObject> line = objectiveTasksCntnrList->Child(row++);
			line->Activate();
			const Ref<Label> label = line->Child("text")->Find<Label>();
			// A task to be done once shows no numbers; one with 1 of 2 done shows "(1/2)",
			// coloured while it is open.
			const std::string progress = task.requiredAmount == 1 ? "" : Format(isDone ? " ({0}/{1})" : " <color=#FED801>({0}/{1})</color>", count, task.requiredAmount);
			ShowLocalized(label, task.taskDescription + progress);
			label->colour = isDone ? done : open;
		}
	// Lines beyond this goal's tasks still hold an earlier goal's text, so they are hidden and
	// kept for later.
	for (; row < objectiveTasksCntnrList->ChildCount(); row++)
		objectiveTasksCntnrList->Child(row)->Deactivate();
}

// Shows the card, unless an important lesson is shown or the player is at a counter, whose panels need the place. An ordinary lesson gives
// way to it.
void GameObjectiveUIManager::OnEveryFrame() {
	const Ref<GameObjectiveManager> goals = GameObjectiveManager::instance;
	const int lesson = GameTutorialManager::instance->IsAnyActiveTutorial();
	const bool isShown = goals && goals->IsObjectiveActive() && lesson < 2 && UIController::instance->fpsModePanel->IsActive();
	// Starts the animation only when the state changes; played every frame, it would keep
	// beginning anew.
	if (std::exchange(isObjectiveDisplayed, isShown) != isShown) {
		// The card may have been switched off below, and has to be active again for its animation
		// to be seen.
		objectiveCntnrAnim->Activate();
		objectiveCntnrAnim->Find<Animator>()->Play(isShown ? "ComingIn" : "GoingOut");
		if (isShown && lesson == 1)
			UIController::instance->RemoveQuestInstruction(false);
	}
	// Inactive in the scene can mean that only a parent is hidden. Switching off the card itself
	// keeps it from reappearing with that parent.
	if (!isShown && !objectiveCntnrAnim->IsActiveInScene())
		objectiveCntnrAnim->Deactivate(); // a counter hides the HUD before the card can slide out
}
