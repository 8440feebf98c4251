#include "game/progression/tutorial/GameTutorialManager.h"

#include "engine/core/Tween.h"
#include "engine/input/Desk.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemKey.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/LessonTargets.h"
#include "game/ui/UIController.h"
#include "game/ui/effects/OpenWindow.h"

#include <algorithm>

static constexpr double delaySeconds = 1, guideLineInterval = 0.25;
static constexpr float overlayOpacity = 0.6f;
static constexpr float nearDistance = 4, farDistance = 7, hiddenDistance = 3; // metres at which the arrow begins to shrink, to grow, and vanishes
static constexpr std::string_view boxPrefix = "Box_";
static constexpr std::string_view itemPrefix = "Item_";
static constexpr Vec2 speechMargin{40, 12}; // to the button beside it; the farmer leans out of the box

static std::vector<std::string> Rest(const std::vector<std::string>& parts) {
	return {parts.begin() + 1, parts.end()};
}

// ---- a step comes

static const std::string& ForHands(const TutorialSubTask& step, const std::string& instruction) {
	return UsesKeys() && !step.keysInstruction.empty() ? step.keysInstruction : instruction;
}

static Routine ShowLater(Ref<SceneObject> window) {
	Await(Seconds(delaySeconds));
	window->Activate();
}

void GameTutorialManager::DisplaySubTask(TutorialSubTask& step) {
	stepSeconds = 0;
	HidePresentation(); // a task that ended as a whole may have left something
	StopGuideLine();
	IfThere(tutorialOverlayPanel)->Activate(step.displayUIOverlayScreen);
	IfThere(overlayTapPanel)->Activate(step.enableScreenTap);
	IfThere(overlayInstructionCntnr)->Activate(step.displayOverlayInstruction);
	ShowLocalized(overlayInstructionTxt, ForHands(step, step.taskInstruction));
	ShowLocalized(overlayInstructionTapPress, step.overlayTapInstruction);
	if (step.delayCutOut && step.subTaskUIObject && !step.btnToBeCutOut) // a window of its own: first he sees what he did
		delayedCutout = ShowLater(step.subTaskUIObject).HostedBy(this);
	else
		IfThere(step.subTaskUIObject)->Activate();
	IfThere(step.subTaskObject)->Activate();
	if (step.updateQuestInstruction)
		ShowQuest(step);

	FindDynamicTargets(step);
	if (step.displayNavigationToTarget)
		PointAt(step);
	if (step.displayUIOverlayScreen)
		ShowCutOut(step);
	IfThere(animHandObj)->Activate(step.displayHandAnim && step.btnToBeCutOut);
	if (step.displayHandAnim && step.btnToBeCutOut)
		SetHandAnimToTarget(step.btnToBeCutOut, step.isTapPressedAnim ? "Tap" : "Point", step.unchildhandAnim);
}

void GameTutorialManager::OnBoxLanded() {
	TutorialSubTask* const step = CurrentStep();
	const bool isFound = step && pointerTarget && pointerTarget != step->taskTarget; // another lay there before
	const bool isAwaited = step && !isFound && (!step->carriedItemId.empty() || (!step->taskTarget && step->dynamicItemId.starts_with(boxPrefix)));
	if (isAwaited && step->displayNavigationToTarget) {
		FindDynamicTargets(*step);
		PointAt(*step);
	}
}

// An ordinary lesson waits while an objective is on the card.
void GameTutorialManager::ShowQuest(const TutorialSubTask& step) {
	const Ref<GameObjectiveManager> objectives = GameObjectiveManager::instance;
	const bool isInstant = !currentArea || currentArea->highPriorityTutorial || !objectives || !objectives->IsObjectiveActive();
	UIController::instance->DisplayQuestInstruction(ForHands(step, step.questInstruction), step.questHeading, true, step.displayQuestOnTop, isInstant);
}

void GameTutorialManager::ShowQuestAgain() {
	if (const TutorialSubTask* const step = CurrentStep(); step && step->updateQuestInstruction)
		ShowQuest(*step);
}

// ---- what it is about

void FindLessonItem(const SceneObject& scene, const std::string& id, Ref<SceneObject>& target) {
	if (const std::vector<std::string> words = WordsOf(id); !words.empty())
		for (const Ref<LessonTargets>& manager : scene.FindAllBelow<LessonTargets>())
			manager->FindLessonItem(words[0], Rest(words), target);
}

void GameTutorialManager::FindDynamicTargets(TutorialSubTask& step) {
	if (const std::vector<std::string> button = WordsOf(step.dynamicBtnId); button.size() >= 2)
		for (const Ref<LessonTargets>& manager : Scene()->FindAllBelow<LessonTargets>())
			manager->FindLessonButton(button[0], Rest(button), step.btnToBeCutOut);
	FindLessonItem(*Scene(), step.dynamicItemId, step.taskTarget);
	if (!step.taskTarget && step.dynamicItemId.starts_with(boxPrefix)) // he has opened it already
		FindLessonItem(*Scene(), std::string(itemPrefix) + step.dynamicItemId.substr(boxPrefix.size()), step.taskTarget);
}

// What the player brings comes first while it is neither in his hands nor on the trolley that he pushes, or the box that it still lies in.
Ref<SceneObject> GameTutorialManager::TargetOf(const TutorialSubTask& step) const {
	if (HoldsWhatItNeeds(step))
		return step.taskTarget;
	Ref<SceneObject> carried;
	FindLessonItem(*Scene(), step.carriedItemId, carried);
	if (!carried && step.carriedItemId.starts_with(itemPrefix))
		FindLessonItem(*Scene(), std::string(boxPrefix) + step.carriedItemId.substr(itemPrefix.size()), carried);
	return carried && !carried->IsBelow(*GameController::instance->trolley) ? carried : step.taskTarget;
}

// ---- in the world: an arrow over the target, a line on the ground to it

void GameTutorialManager::PointAt(const TutorialSubTask& step) {
	const Ref<SceneObject> target = TargetOf(step);
	if (!targetPointer || !target || !target->IsActive())
		return;
	if (step.isDrawPath)
		DrawGuideLine(target);
	navigationDelay.Stop();
	if (step.delayNavigate) {
		navigationDelay = NavigationDelay(target);
	} else {
		UpdateTargetPointer(target, true);
		Highlight(targetArrow, true);
	}
}

void GameTutorialManager::PointAgainWhenHandsChange() {
	const Ref<GameController> game = GameController::instance;
	const bool areHandsFull = game->currentPicketItem || game->IsMountedOnTrolley();
	if (areHandsFull == std::exchange(wereHandsFull, areHandsFull))
		return;
	if (std::exchange(isLedWithThing, false))
		StopGuideLine();
	if (const TutorialSubTask* const step = CurrentStep(); step && !step->carriedItemId.empty())
		PointAt(*step);
}

Routine GameTutorialManager::NavigationDelay(Ref<SceneObject> target) {
	Await(Seconds(delaySeconds));
	UpdateTargetPointer(target, true);
	Highlight(targetArrow, true);
}

// Moves the arrow with its target. From afar it is larger, so that it can be seen; nearby it shrinks and vanishes, so that it hides nothing.
void GameTutorialManager::FitPointer() {
	constexpr float smallest = 0.2f; // of its size; anything smaller would be a glowing dot
	targetPointer->SetPosition(pointerTarget->Position());
	const Ref<Camera> eye = Camera::Current();
	if (!eye || !targetArrow)
		return;
	const float distance = Distance(eye->Object()->Position(), pointerTarget->Position());
	const float shrunk = std::min(1.f, (distance - hiddenDistance) / (nearDistance - hiddenDistance));
	targetArrow->SetLocalScale(Vec3::All(std::max(smallest, shrunk) * std::max(1.f, distance / farDistance)));
	IfThere(targetArrow->Find<Model>())->Enable(shrunk > 0);
	Highlight(targetArrow, shrunk > 0);
}

void GameTutorialManager::LeadTo(Ref<SceneObject> place) {
	const TutorialSubTask* const step = CurrentStep();
	const bool givesWay = step && step->isLedByTool, isLedByLesson = guideTarget && !isLedWithThing;
	if (place == guideTarget || (isLedByLesson && !(place && givesWay)))
		return;
	DrawGuideLine(place);
	isLedWithThing = true;
	if (!place && givesWay)
		PointAt(*step); // the lesson leads again
}

void GameTutorialManager::DrawGuideLine(Ref<SceneObject> target) {
	guideTarget = target;
	isLedWithThing = false;
	CancelCalls(&GameTutorialManager::UpdateGuideLine);
	CallEvery(guideLineInterval, &GameTutorialManager::UpdateGuideLine);
	UpdateGuideLine();
}

void GameTutorialManager::StopGuideLine() {
	CancelCalls(&GameTutorialManager::UpdateGuideLine);
	guideTarget = none;
	if (guideLine)
		guideLine->Object()->Deactivate();
}

// ---- on the screen: all is dark but for one button, at which a hand points

// Night doesn't fall at once on what the player just did; from one dark step to the next it stays dark.
void GameTutorialManager::Darken(float opacity) {
	constexpr float dusk = 0.8f, sameMoment = 0.5f;
	const Ref<Panel> shade = tutorialOverlayPanel->Find<Panel>();
	if (RealTime() - lastDark < sameMoment)
		shade->colour = {0, 0, 0, opacity};
	else
		Change(tutorialOverlayPanel, 0, opacity, dusk, {shade, [shade](float now) { shade->colour = {0, 0, 0, now}; }});
}

void GameTutorialManager::ShowCutOut(const TutorialSubTask& step) {
	Darken(step.fadeOverlayScreen ? overlayOpacity : 0);
	delayedCutout.Stop();
	darkFor = step.btnToBeCutOut;
	isDark = true;
	if (!step.btnToBeCutOut) {
		LogWarning("Cut Out Image Not Found");
	} else if (step.delayCutOut) {
		delayedCutout = SetDelayedCutoutTarget(step.btnToBeCutOut);
	} else {
		SetCutOutImageToTarget(step.btnToBeCutOut);
	}
}

Routine GameTutorialManager::SetDelayedCutoutTarget(Ref<SceneObject> target) {
	Await(Seconds(delaySeconds));
	SetCutOutImageToTarget(target);
}

// The hole lies exactly over the button, whatever they hang on.
void GameTutorialManager::SetCutOutImageToTarget(Ref<SceneObject> target) {
	if (const Ref<Image> picture = target->Find<Image>())
		IfThere(cutOutObject->Find<Image>())->Show(picture->sprite);
	IfThere(target->FindAbove<Scroll>())->ScrollTo(target);
	cutOutTarget = darkFor = target;
	FitCutOut();
	cutOutObject->Activate();
}

static void LayOver(Ref<SceneObject> target, Ref<SceneObject> cutOut) {
	const Ref<Rect> hole = cutOut->Find<Rect>(), button = target->Find<Rect>(), home = cutOut->Parent()->Find<Rect>();
	hole->anchorMin = hole->anchorMax = {0, 0};
	hole->pivot = {0.5f, 0.5f};
	hole->size = button->Extent();
	hole->offset = button->Middle() - home->Low();
	hole->turn = button->turn;
	if (const Ref<Panel> plate = target->Find<Panel>())
		IfThere(cutOut->Find<Mask>())->radius = plate->radius;
}

// "Tap Store": the computer's first page has a card of that name, too.
static Ref<SceneObject> CardOf(Ref<SceneObject> button) {
	for (const auto& tab : UIController::instance->pcTabs)
		if (tab.tabBtn->Object() == button && tab.tile && tab.tile->IsActiveInScene())
			return tab.tile;
	return none;
}

void GameTutorialManager::FitCutOut() {
	LayOver(cutOutTarget, cutOutObject);
	const Ref<SceneObject> card = CardOf(cutOutTarget);
	IfThere(cutOutCard)->Activate(bool(card));
	if (card && cutOutCard)
		LayOver(card, cutOutCard);
}

// The speech box gives way to an open window, at the screen's lower edge, and to the button it speaks of: below it, or above where the
// screen ends.
void GameTutorialManager::FitSpeech() {
	const Ref<Rect> speech = overlayInstructionCntnr->Find<Rect>(), screen = overlayInstructionCntnr->Parent()->Find<Rect>();
	const Ref<Rect> button = isDark && darkFor && darkFor->IsActiveInScene() ? darkFor->Find<Rect>() : none;
	const Vec2 reach = speech->size * 0.5f + speechMargin;
	speech->offset.y = OpenWindow::all.empty() ? speechHeight : screen->Low().y + reach.y - screen->Middle().y;
	if (!button)
		return;
	const Vec2 usual = screen->Middle() + speech->offset;
	const float below = button->Low().y - reach.y, above = button->High().y + reach.y;
	const bool isBeside = button->High().x < usual.x - reach.x || button->Low().x > usual.x + reach.x;
	if (!isBeside && usual.y > below && usual.y < above)
		speech->offset.y = (below - reach.y > screen->Low().y ? below : above) - screen->Middle().y;
}

// Buttons in lists move while the player scrolls.
void GameTutorialManager::OnEveryFrame() {
	stepSeconds += FrameTime();
	if (const TutorialSubTask* const step = CurrentStep(); step && !step->keysInstruction.empty()) // he may take up the mouse only now
		ShowLocalized(step->displayOverlayInstruction ? overlayInstructionTxt : UIController::instance->questInstructionTxt,
			ForHands(*step, step->displayOverlayInstruction ? step->taskInstruction : step->questInstruction));
	PointAgainWhenHandsChange();
	if (isDark) // only while there is something to press: nobody may be locked out
		tutorialOverlayPanel->Activate(darkFor && darkFor->IsActiveInScene());
	if (cutOutTarget && cutOutObject && cutOutObject->IsActive())
		FitCutOut();
	if (overlayInstructionCntnr && overlayInstructionCntnr->IsActive())
		FitSpeech();
	if (isHandFollowing)
		FitHand();
	TakeMouseBack();
	if (pointerTarget && targetPointer && targetPointer->IsActive())
		FitPointer();
}

// Where the hand points to: 0 is right, 90 is up.
static float HandAngle(Vec2 pivot, bool isTap) {
	static constexpr float point[3][3] = {{180, 180, 180}, {270, 90, 90}, {270, 90, 90}};
	static constexpr float tap[3][3] = {{225, 0, 90}, {225, 45, 45}, {315, 45, 45}};
	const auto band = [](float share) { return share < 0.25f ? 0 : share < 0.75f ? 1 : 2; };
	return (isTap ? tap : point)[band(pivot.x)][band(pivot.y)];
}

void GameTutorialManager::SetHandAnimToTarget(Ref<SceneObject> target, const std::string& animation, bool unchild) {
	const Ref<Rect> button = target->Find<Rect>();
	if (!button) {
		LogWarning("RectTransform missing on btnToBeCutOut for hand animation");
		return;
	}
	handAngle = HandAngle(button->pivot, animation == "Tap");
	handTarget = target;
	FitHand();
	isHandFollowing = !unchild;
	IfThere(animHandObj->Find<Animator>())->Play(animation);
}

// What lies under the open computer can't be pressed before that is closed, and what is on it, or on another page, before that is open.
// At a counter one has to leave it first, what is set up has to come out of its box, and tools lie in their panel. The count of paint comes
// with the brush.
static Ref<SceneObject> FirstToPress(Ref<SceneObject> button) {
	if (const Ref<SceneObject> paint = UIController::instance->paintCountContainer; paint && !paint->IsActive() && button->IsBelow(*paint))
		button = UIController::instance->toolOpenPanel->Child("grid/Paint Brush");
	if (const Ref<SceneObject> open = UIController::instance->boxOpenBtn; open->IsActiveInScene() && button->IsBelow(*UIController::instance->dynamicPlaceBtnsContainer))
		return open;
	if (const Ref<SceneObject> leave = UIController::instance->leaveCounterBtn; !button->IsActiveInScene() && leave->IsActiveInScene())
		return leave;
	if (const Ref<SceneObject> tools = UIController::instance->toolOpenPanel; !tools->IsActive() && button->IsBelow(*tools))
		return UIController::instance->playerStoreBtn->Parent()->Child("toolButton");
	const Ref<SceneObject> computer = UIController::instance->pcClickPanel;
	if (!computer->IsActive() && button->IsBelow(*computer))
		for (const Ref<SceneObject>& open : {UIController::instance->playerStoreTutorialBtn, UIController::instance->playerStoreBtn})
			if (open->IsActiveInScene())
				return open;
	for (const Ref<SceneObject>& screen : computer->Parent()->Children()) {
		if (screen == computer || !computer->IsActive())
			break;
		if (button->IsBelow(*screen))
			return computer->Child("safe/close");
	}
	for (const auto& tab : UIController::instance->pcTabs)
		if (!tab.tabPanel->IsActive() && button->IsBelow(*tab.tabPanel))
			return tab.tabBtn->Object();
	return button;
}

// Who looks around with the mouse needs its pointer for a button that has no key. On a panel that just opened he has it anyway.
void GameTutorialManager::FreeMouseFor(Ref<SceneObject> button) {
	constexpr double panelOpens = 0.3;
	if (std::exchange(pointedAt, button) == button)
		return;
	CancelCalls(&GameTutorialManager::FreeMouse);
	if (const Ref<Button> pressed = button->Find<Button>(); pressed && pressed->key == Key::None)
		CallAfter(panelOpens, &GameTutorialManager::FreeMouse);
}

void GameTutorialManager::FreeMouse() {
	hasFreedMouse |= IsMouseCaptured();
	CaptureMouse(false);
}

// He has pressed it, and looks around with the mouse again.
void GameTutorialManager::TakeMouseBack() {
	const bool isHandSeen = isHandFollowing && animHandObj->IsActive() && animHandObj->Find<Fade>()->opacity > 0;
	if (!hasFreedMouse || isHandSeen || !OpenWindow::all.empty())
		return;
	hasFreedMouse = false;
	pointedAt = none;
	CaptureMouse(true);
}

// It belongs to its button, but lies above all that is dark.
void GameTutorialManager::FitHand() {
	const Ref<SceneObject> button = handTarget ? FirstToPress(handTarget) : none;
	const auto holdsIt = [&](const Ref<OpenWindow>& window) { return window && button->IsBelow(*window->Object()); };
	const bool isCovered = button && !OpenWindow::all.empty() && std::ranges::none_of(OpenWindow::all, holdsIt);
	const bool isSeen = button && button->IsActiveInScene() && !isCovered && IsTimeForHand();
	IfThere(animHandObj->Find<Fade>())->opacity = isSeen ? 1 : 0;
	if (!isSeen)
		return;
	FreeMouseFor(button);
	const Ref<Rect> hand = animHandObj->Find<Rect>(), home = handAnimDefaultParent->Find<Rect>();
	const Vec2 tip = button->Find<Rect>()->Middle();
	const Vec3 reach = Quat::FromAngles({0, 0, handAngle}) * Vec3{hand->size.x, 0, 0};
	const Vec2 wrist = tip - Vec2{reach.x, reach.y};
	hand->anchorMin = hand->anchorMax = {0, 0};
	hand->offset = tip - home->Low();
	// It reaches in from the other side where it would leave the screen. Its picture points left.
	const bool isOver = wrist.y < home->low.y || wrist.y > home->high.y, isBeside = wrist.x < home->low.x || wrist.x > home->high.x;
	const float upright = isOver ? -handAngle : handAngle;
	hand->turn = (isBeside ? 180 - upright : upright) + 180;
}

void GameTutorialManager::UpdateHandPointTarget(Ref<SceneObject> target, const std::string& animation, bool cutOut, bool forceShow) {
	if (forceShow)
		animHandObj->Activate();
	SetHandAnimToTarget(target, animation, false);
	if (cutOut) {
		isDark = true;
		tutorialOverlayPanel->Activate();
		SetCutOutImageToTarget(target);
	}
}

// ---- a step goes

void GameTutorialManager::HidePresentation() {
	if (tutorialOverlayPanel && tutorialOverlayPanel->IsActive())
		lastDark = RealTime();
	for (const Ref<SceneObject>& widget : {tutorialOverlayPanel, cutOutObject, cutOutCard, overlayInstructionCntnr, targetPointer, animHandObj, overlayTapPanel})
		IfThere(widget)->Deactivate();
	IfThere(cutOutObjectParent)->Activate();
	if (pointerTarget)
		Highlight(pointerTarget, false);
	cutOutTarget = pointerTarget = none;
	isHandFollowing = isDark = false;
	delayedCutout.Stop();
	navigationDelay.Stop();
}

void GameTutorialManager::HideStep(const TutorialSubTask& step) {
	HidePresentation();
	IfThere(step.subTaskUIObject)->Deactivate();
	IfThere(step.subTaskObject)->Deactivate();
	if (step.updateQuestInstruction)
		UIController::instance->RemoveQuestInstruction(true);
}

void GameTutorialManager::HideCurrentStep() {
	if (const TutorialSubTask* const step = CurrentStep()) {
		HideStep(*step);
		StopGuideLine();
	}
}
