/*
 * Runs the quest card, the reward panel, the tutorial strip and the progress list of UIController.
 * Calls for the quest card only store the wanted animation, and one shared routine plays it
 * shortly after. The reward panel keeps the caller's actions until it is closed or an ad has been
 * watched, and its close button appears after a delay.
 */
#include "game/ui/UIController.h"

#include "engine/render/Animator.h"
#include "engine/ui/Widgets.h"
#include "game/progression/LevelUpUiManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/ObjectiveReward.h"
#include "game/progression/tutorial/TutorialManager.h"
#include "game/shell/SoundController.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"

static constexpr int screensAboveQuest = 2; // number of screens that stay above a quest card "on top"
static constexpr double closeButtonDelay = 2;

// ---- the quest card

void UIController::DisplayQuestInstruction(const std::string& instruction, const std::string& heading, bool playAnim, bool displayOnTop, bool instantDisplay) {
	questInstructionCntnr->Activate();
	ShowLocalized(questInstructionTxt, instruction);
	ShowLocalized(questHeadingTxt, heading);
	questDisplayed = true;
	questAnimation = playAnim ? "ComingIn" : "OnScreen";
	// While a routine is waiting, it picks up the new questAnimation by itself. Without
	// instantDisplay, the text and state are ready, but the card moves only at a later call such
	// as DisplayQuest.
	if (instantDisplay && !isQuestRoutineCalled)
		PlayQuestAnim();
	// With 10 children on the canvas, the card gets index 7, which leaves 8 and 9 above it.
	// Otherwise index 0 puts it behind its siblings.
	questInstructionCntnr->SetOrder(displayOnTop ? Object()->Child("canvas")->ChildCount() - 1 - screensAboveQuest : 0);
}

void UIController::DisplayQuest() {
	if (!questDisplayed || isQuestRoutineCalled)
		return;
	questAnimation = "ComingIn";
	PlayQuestAnim();
}

// With updateDisplayFlag false, the card leaves but still counts as displayed, so DisplayQuest can
// bring it back.
void UIController::RemoveQuestInstruction(bool updateDisplayFlag) {
	if (updateDisplayFlag)
		questDisplayed = false;
	questAnimation = "GoingOut";
	if (!isQuestRoutineCalled)
		PlayQuestAnim();
}

// Moves the card once for several calls within two frames, in the way that the last one asked for.
Routine UIController::PlayQuestAnim() {
	isQuestRoutineCalled = true;
	Await(Frames(2));
	// The card may sit under a hidden parent, so the animation waits until it can be seen. Calls
	// made during this wait still change what is played.
	while (!questInstructionCntnr->IsActiveInScene())
		Await(Seconds(0.1));
	questInstructionCntnr->Find<Animator>()->Play(questAnimation);
	isQuestRoutineCalled = false;
}

// ---- rewards of a task or an objective

void UIController::EnableInGameRewardPanel(int headerIndex, const std::string& eventId, const std::vector<RewardDisplay>& rewards, Action<std::string> successAction, Action<> closeAction) {
	IfThere(SoundController::instance)->OnPlayInteractionSound({"reward"});
	inGameRewardPanel->Activate();
	PostponeInstruction();
	inGameRwdPanelCloseBtn->Deactivate();
	// A countdown that is already running serves this panel too; starting another would show the
	// button twice.
	if (!inGameRewardRoutineEnabled)
		EnableInGameRewardCloseBtn();
	rewardPanelHeader->Show(rewardPanelHeaderImgs.at(std::size_t(headerIndex)));
	successInGameRewardResponse = successAction;
	inGameRewardId = eventId;
	// A call without a close action keeps the one that is still waiting from an earlier call, so
	// that it isn't lost.
	if (closeAction || !rewardPanelCloseAction)
		rewardPanelCloseAction = closeAction;

	bool hasPermanent = false;
	for (int i = 0; i < int(rewards.size()); i++) {
		const RewardDisplay& reward = rewards[std::size_t(i)];
		// Cells from earlier rewards are used again, and new ones are spawned only when the list
		// is too short.
		Ref<SceneObject> cell = inGameRewardCntnrList->Child(i);
		if (!cell)
			cell = Spawn(inGameRewardItemRef, inGameRewardCntnrList);
		cell->Activate();
		IfThere(cell->Find<Animator>())->Play(i % 2 == 0 ? "Anim_0" : "Anim_1");
		cell->Child("picture")->Find<Image>()->Show(reward.rewardImg);
		ShowLocalized(cell->Child("text")->Find<Label>(), reward.rewardDesc);
		cell->Child("permanentTag")->Activate(reward.displayPermanentTag);
		hasPermanent = hasPermanent || reward.displayPermanentTag;
	}
	// Hides cells left over from a longer list: with 2 rewards and 5 cells, those at 2, 3 and 4
	// go.
	for (int i = int(rewards.size()); i < inGameRewardCntnrList->ChildCount(); i++)
		inGameRewardCntnrList->Child(i)->Deactivate();
	rewardPanelNote->Activate(hasPermanent);
	IfThere(LevelUpUiManager::instance)->DisplayConfetti();
}

Routine UIController::EnableInGameRewardCloseBtn() {
	inGameRewardRoutineEnabled = true;
	Await(Seconds(closeButtonDelay));
	inGameRwdPanelCloseBtn->Activate();
	inGameRewardRoutineEnabled = false;
}

void UIController::OnCloseInGameRewardPanel(bool btnPrsd) {
	successInGameRewardResponse = none;
	inGameRewardPanel->Deactivate();
	if (btnPrsd)
		Report(inGameRewardId + "_DbldSkpd");
	// The action is taken out of the field before it runs, so it can run only once, and one that
	// opens the panel again can store a new action.
	std::exchange(rewardPanelCloseAction, none)();
}

void UIController::OnInGameRewardDoublePressed() {
	IfThere(AdsMediationManager::instance)->ShowRewardedVideo({this, &UIController::OnSuccessInGameRewardDoubled}, {this, &UIController::OnFailDoubleInGameReward});
	Report(inGameRewardId + "_DbldRvPrsd");
}

void UIController::OnSuccessInGameRewardDoubled(std::string message) {
	// The id and the action are copied first, because the action may close the panel, as
	// DoubleRewards does, and closing clears successInGameRewardResponse.
	const std::string event = inGameRewardId + "RwdDbld";
	const Action<std::string> reward = successInGameRewardResponse;
	reward(message);
	Report(event);
}

void UIController::OnFailDoubleInGameReward(std::string message) {
	ShowInstruction(message);
}

// ---- the tutorial strip

void UIController::UpdateTutorialPanel(const std::string& text) {
	ShowLocalized(tutorialPanelText, text);
	tutorialPanelText->Object()->Parent()->Activate(!text.empty());
}

void UIController::OnPressTutorialPanelBtn(int) {} // the button does nothing but click

// ---- the list of what is left to do

void UIController::OnProgressBarPressed() {
	// The list opens only while the arrow is active, but an open list closes in either case.
	areaProgressTasksDisplayed = !areaProgressTasksDisplayed && areaProgressArrow->IsActive();
	areaProgressCntnr->Find<Animator>()->SetFlag("MoveIn", areaProgressTasksDisplayed);
	GameTutorialManager::instance->OnActionBtnPressed("Area_Progress");
}

// ---- while the player reads, toasts wait

bool UIController::IsReading() const {
	const Ref<TutorialManager> guides = TutorialManager::instance;
	const Ref<LevelUpUiManager> levels = LevelUpUiManager::instance;
	return inGameRewardPanel->IsActive() || (guides && guides->IsPanelVisible()) || (levels && levels->levelUpPanel->IsActive());
}
