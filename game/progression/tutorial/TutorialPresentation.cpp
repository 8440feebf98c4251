#include "game/progression/tutorial/GameTutorialManager.h"

#include "engine/core/Tween.h"
#include "engine/input/Desk.h"
#include "engine/physics/Collider.h"
#include "engine/render/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Effects.h"
#include "engine/render/Model.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemKey.h"
#include "game/progression/GameObjectiveManager.h"
#include "game/shell/SceneMarks.h"
#include "game/shell/app/GameController.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/LessonTargets.h"
#include "game/ui/UIController.h"
#include "game/ui/effects/OpenWindow.h"

#include <algorithm>

static constexpr double delaySeconds = 1;
static constexpr float overlayOpacity = 0.6f;
static constexpr float nearDistance = 4, farDistance = 7, hiddenDistance = 3; // metres at which the arrow begins to shrink, to grow, and vanishes
static constexpr std::string_view boxPrefix = "Box_";
static constexpr std::string_view itemPrefix = "Item_", heldPrefix = "Held_";
static constexpr Vec2 speechMargin{40, 12}; // units between the speech box and a button beside it, since the farmer leans out of the box

static std::vector<std::string> Rest(const std::vector<std::string>& parts) {
	return {parts.begin() + 1, parts.end()};
}

// ---- showing a step

static const std::string& ForHands(const TutorialSubTask& step, const std::string& instruction) {
	return UsesKeys() && !step.keysInstruction.empty() ? step.keysInstruction : instruction;
}

static bool HasQuest(const TutorialSubTask& step) { return step.updateQuestInstruction && !step.questInstruction.empty(); }

static Routine ShowLater(Ref<SceneObject> window) {
	Await(Seconds(delaySeconds));
	window->Activate();
}

void GameTutorialManager::DisplaySubTask(TutorialSubTask& step) {
	stepSeconds = 0;
	HidePresentation(); // a task that was completed as a whole may have left its arrow or window
	IfThere(tutorialOverlayPanel)->Activate(step.displayUIOverlayScreen);
	IfThere(overlayTapPanel)->Activate(step.enableScreenTap);
	IfThere(overlayInstructionCntnr)->Activate(step.displayOverlayInstruction);
	ShowLocalized(overlayInstructionTxt, ForHands(step, step.taskInstruction));
	ShowLocalized(overlayInstructionTapPress, step.overlayTapInstruction);
	if (step.delayCutOut && step.subTaskUIObject && !step.btnToBeCutOut) // so that the player first sees what he did
		delayedCutout = ShowLater(step.subTaskUIObject).HostedBy(this);
	else
		IfThere(step.subTaskUIObject)->Activate();
	IfThere(step.subTaskObject)->Activate();
	if (HasQuest(step))
		ShowQuest(step);

	FindButton(step);
	Aim();
	if (step.displayUIOverlayScreen)
		ShowCutOut(step);
	IfThere(animHandObj)->Activate(step.displayHandAnim && step.btnToBeCutOut);
	if (step.displayHandAnim && step.btnToBeCutOut)
		SetHandAnimToTarget(step.btnToBeCutOut, step.isTapPressedAnim ? "Tap" : "Point", step.unchildhandAnim);
}

// Puts the step on the quest card. An ordinary lesson waits while a goal is shown.
void GameTutorialManager::ShowQuest(const TutorialSubTask& step) {
	const Ref<GameObjectiveManager> objectives = GameObjectiveManager::instance;
	const bool isInstant = !currentArea || currentArea->highPriorityTutorial || !objectives || !objectives->IsObjectiveActive();
	UIController::instance->DisplayQuestInstruction(ForHands(step, step.questInstruction), step.questHeading, true, step.displayQuestOnTop, isInstant);
}

// ---- finding the step's button, target and thing to bring

void FindLessonItem(const SceneObject& scene, const std::string& id, Ref<SceneObject>& target) {
	if (const std::vector<std::string> words = WordsOf(id); !words.empty())
		for (const Ref<LessonTargets>& manager : scene.FindAllBelow<LessonTargets>())
			manager->FindLessonItem(words[0], Rest(words), target);
}

void GameTutorialManager::FindButton(TutorialSubTask& step) const {
	if (const std::vector<std::string> button = WordsOf(step.dynamicBtnId); button.size() >= 2)
		for (const Ref<LessonTargets>& manager : Scene()->FindAllBelow<LessonTargets>())
			manager->FindLessonButton(button[0], Rest(button), step.btnToBeCutOut);
}

static bool IsMuchNearer(const Ref<SceneObject>& one, const Ref<SceneObject>& other) {
	const Vec3 eye = Camera::Current()->Object()->Position();
	return Distance(eye, one->Position()) < Distance(eye, other->Position()) / 2;
}

// Returns whether the thing still lies where the player can tap it, and not in his hands or in a crate. Doorways can't be tapped.
static bool CanBeTapped(const SceneObject& thing) {
	const Ref<Collider> body = thing.Find<Collider>();
	return thing.IsActiveInScene() && thing.layer != areaLayer && (!body || body->IsEnabled());
}

// Finds the step's target anew. Eggs and trash are taken one by one: the arrow stays at one piece until that is gone. It also moves to an egg
// that is much nearer to the player, but never leaves an outlined piece, such as trash.
Ref<SceneObject> GameTutorialManager::FindTarget(TutorialSubTask& step) const {
	const Ref<SceneObject> shown = pointerTarget && pointerTarget == step.foundItem && CanBeTapped(*pointerTarget) ? pointerTarget : none;
	Ref<SceneObject> found;
	FindLessonItem(*Scene(), step.dynamicItemId, found);
	if (!found && step.dynamicItemId.starts_with(boxPrefix)) // the box is open already
		FindLessonItem(*Scene(), "Loose_" + step.dynamicItemId.substr(boxPrefix.size()), found);
	step.foundItem = shown && (!found || IsHighlighted(*shown) || !IsMuchNearer(found, shown)) ? shown : found;
	return step.foundItem ? step.foundItem : step.taskTarget;
}

// Returns whether the player holds what the step asks to bring, in its box or out of it.
bool GameTutorialManager::HoldsWhatItNeeds(const TutorialSubTask& step) const {
	std::string_view thing = step.carriedItemId;
	for (const std::string_view prefix : {itemPrefix, boxPrefix})
		if (thing.starts_with(prefix))
			thing.remove_prefix(prefix.size());
	Ref<SceneObject> held;
	if (GameController::instance->currentPicketItem)
		FindLessonItem(*Scene(), std::string(heldPrefix).append(thing), held);
	return bool(held);
}

// Returns the thing that the player has to fetch first, or the box that it still lies in. Returns none if it is on his trolley already.
Ref<SceneObject> GameTutorialManager::FindThingToFetch(const TutorialSubTask& step) const {
	Ref<SceneObject> thing;
	FindLessonItem(*Scene(), step.carriedItemId, thing);
	if (!thing && step.carriedItemId.starts_with(itemPrefix))
		FindLessonItem(*Scene(), std::string(boxPrefix) + step.carriedItemId.substr(itemPrefix.size()), thing);
	return thing && !thing->IsBelow(*GameController::instance->trolley) ? thing : none;
}

// ---- in the world: an arrow over the target, a line on the ground to it

// Points arrow and line at what the player has to go to now. Runs when a step is shown and every 0.2 s, since boxes land, eggs are taken, and
// the player takes up things and sets them down.
void GameTutorialManager::Aim() {
	TutorialSubTask* const step = CurrentStep();
	isThingMissing = step && !step->carriedItemId.empty() && !HoldsWhatItNeeds(*step);
	if (!step || !step->displayNavigationToTarget || !targetPointer)
		return;
	const Ref<SceneObject> thing = isThingMissing ? FindThingToFetch(*step) : none, target = thing ? thing : FindTarget(*step);
	if (!target || !target->IsActive()) {
		targetPointer->Deactivate();
		lineTarget = none;
		return;
	}
	if (step->isDrawPath)
		lineTarget = target;
	if (step->delayNavigate && !targetPointer->IsActive()) {
		if (!navigationDelay.IsRunning())
			navigationDelay = NavigationDelay(target);
	} else if (target != pointerTarget || !targetPointer->IsActive()) {
		UpdateTargetPointer(target, true);
	}
}

Routine GameTutorialManager::NavigationDelay(Ref<SceneObject> target) {
	Await(Seconds(delaySeconds));
	UpdateTargetPointer(target, true);
}

// Moves the arrow to the target. A box is outlined, too, since those on a pallet look alike.
void GameTutorialManager::UpdateTargetPointer(Ref<SceneObject> target, bool forceShow) {
	if (pointerTarget && pointerTarget != target)
		Highlight(pointerTarget, false);
	pointerTarget = target;
	FitPointer();
	if (forceShow)
		targetPointer->Activate();
	if (IsBox(target) && target != GameController::instance->currentPicketItem)
		Highlight(target, true);
}

// Moves the arrow with its target. From afar it is larger, so that the player sees it, but not so large that it comes out of a roof; nearby
// it shrinks and vanishes, so that it hides nothing. Over a tall target, such as a sign, it is higher.
void GameTutorialManager::FitPointer() {
	constexpr float smallest = 0.2f, largest = 2; // times the arrow's full size; anything smaller would be a glowing dot
	const Ref<Model> shape = pointerTarget->Find<Model>();
	const float lift = shape && targetArrow ? std::max(0.f, shape->BoundsHigh().y - targetArrow->LocalPosition().y) : 0;
	targetPointer->SetPosition(pointerTarget->Position() + Vec3{0, lift, 0});
	const Ref<Camera> eye = Camera::Current();
	if (!eye || !targetArrow)
		return;
	const float distance = Distance(eye->Object()->Position(), pointerTarget->Position());
	const float shrunk = std::min(1.f, (distance - hiddenDistance) / (nearDistance - hiddenDistance));
	targetArrow->SetLocalScale(Vec3::All(std::max(smallest, shrunk) * std::clamp(distance / farDistance, 1.f, largest)));
	IfThere(targetArrow->Find<Model>())->Enable(shrunk > 0);
	Highlight(targetArrow, shrunk > 0);
}

// ---- on the screen: all is dark but for one button, at which a hand points

// Darkens the screen slowly, so that the player sees what he just did. Between two dark steps, it stays dark.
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

// Leaves a hole over the button in the dark screen, and scrolls its list until the button can be seen.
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

// Returns the card on the computer's first page that opens the same page as this tab, or none.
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

// Moves the speech box to the screen's lower edge while a window is open, and beside a lit card. If the box would cover the lit button, moves
// the box below the button, or above the button if there is no room below. If the screen isn't dark, the box also keeps clear of the button's
// whole row.
void GameTutorialManager::FitSpeech() {
	const Ref<Rect> speech = overlayInstructionCntnr->Find<Rect>(), screen = overlayInstructionCntnr->Parent()->Find<Rect>();
	const TutorialSubTask* const step = CurrentStep();
	const Ref<SceneObject> shown = isDark ? darkFor : step ? step->btnToBeCutOut : none;
	const Ref<Rect> button = shown && shown->IsActiveInScene() ? shown->Find<Rect>() : none;
	const Vec2 reach = speech->size * 0.5f + speechMargin;
	const Ref<SceneObject> card = cutOutCard && isDark && button ? CardOf(shown) : none; // its hole may open a second later
	speech->offset.x = card ? std::max(0.f, card->Find<Rect>()->High().x + reach.x - screen->Middle().x) : 0;
	speech->offset.y = OpenWindow::all.empty() ? speechHeight : screen->Low().y + reach.y - screen->Middle().y;
	if (!button)
		return;
	const Vec2 usual = screen->Middle() + speech->offset;
	const float below = button->Low().y - reach.y, above = button->High().y + reach.y;
	const bool isBeside = isDark && (button->High().x < usual.x - reach.x || button->Low().x > usual.x + reach.x);
	if (!isBeside && usual.y > below && usual.y < above)
		speech->offset.y = (below - reach.y > screen->Low().y ? below : above) - screen->Middle().y;
}

// Returns whether the player can see the button: its page is open, and no other window covers it.
static bool IsSeen(const Ref<SceneObject>& button) {
	return button && button->IsActiveInScene() && std::ranges::all_of(OpenWindow::all, [&](const Ref<OpenWindow>& window) { return button->IsBelow(*window->Object()); });
}

// Fits arrow, hole and speech box to their targets, since buttons in lists move while the player scrolls.
void GameTutorialManager::OnEveryFrame() {
	stepSeconds += FrameTime();
	const TutorialSubTask* const step = CurrentStep();
	if (step && !step->keysInstruction.empty()) // the player may have taken up the mouse since the step began
		ShowLocalized(step->displayOverlayInstruction ? overlayInstructionTxt : UIController::instance->questInstructionTxt,
			ForHands(*step, step->displayOverlayInstruction ? step->taskInstruction : step->questInstruction));
	if (isDark) // stays dark only while the lit button can be pressed, or the player could press nothing at all
		tutorialOverlayPanel->Activate(IsSeen(darkFor));
	if (cutOutTarget && cutOutObject && cutOutObject->IsActive())
		FitCutOut();
	if (step && step->displayOverlayInstruction && !step->enableScreenTap) // a speech would cover the buttons of another page, or show below a window
		IfThere(overlayInstructionCntnr)->Activate(step->btnToBeCutOut ? IsSeen(step->btnToBeCutOut) : OpenWindow::all.empty());
	if (overlayInstructionCntnr && overlayInstructionCntnr->IsActive())
		FitSpeech();
	if (pointerTarget && targetPointer && targetPointer->IsActive())
		FitPointer();
}

// Returns the direction in which the hand points at a button, in degrees: 0 is right, 90 up.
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
	isHandFollowing = !unchild;
	IfThere(animHandObj->Find<Animator>())->Play(animation);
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

// ---- hiding a step

void GameTutorialManager::HidePresentation() {
	if (tutorialOverlayPanel && tutorialOverlayPanel->IsActive())
		lastDark = RealTime();
	for (const Ref<SceneObject>& widget : {tutorialOverlayPanel, cutOutObject, cutOutCard, overlayInstructionCntnr, targetPointer, overlayTapPanel})
		IfThere(widget)->Deactivate();
	IfThere(cutOutObjectParent)->Activate();
	if (pointerTarget)
		Highlight(pointerTarget, false);
	cutOutTarget = pointerTarget = lineTarget = handTarget = none; // without a target, LessonHand switches its object off
	isDark = false;
	delayedCutout.Stop();
	navigationDelay.Stop();
}

void GameTutorialManager::HideStep(const TutorialSubTask& step) {
	HidePresentation();
	IfThere(step.subTaskUIObject)->Deactivate();
	IfThere(step.subTaskObject)->Deactivate();
	if (HasQuest(step))
		UIController::instance->RemoveQuestInstruction(true);
}

void GameTutorialManager::HideCurrentStep() {
	if (const TutorialSubTask* const step = CurrentStep())
		HideStep(*step);
}
