#include "game/player/interaction/EnvInteract.h"

#include "engine/core/Register.h"
#include "engine/input/Input.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/interaction/InteractableObjects.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/items/StockerInterfaces.h"
#include "game/player/tools/PaintBrushTool.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(EnvInteract)

// Distances on the screen are centimetres on a phone whose screen is 7 cm high. They grow with larger screens.
static constexpr float screenHeight = 7;
static constexpr float steadyWithin = 0.25f, tapWithin = 0.15f;
static constexpr float tapSeconds = 0.5f;
static constexpr float buttonSeconds = 0.3f; // a longer press of the button paints or sprays until it is released
static constexpr float swipeSeconds = 0.5f, swipePause = 0.1f; // shorter pauses count as swiping: slow fingers are reported less than once a frame

static float ScreenDistance(Vec2 a, Vec2 b) {
	return (a - b).Length() / ScreenSize().y * screenHeight;
}

void EnvInteract::OnCreated() {
	BecomeInstance(instance);
}

// ---- fingers on the view

void EnvInteract::OnPointerDown(const Pointer& pointer) {
	if (tapPointerId >= 0)
		return;
	paintsOn = hasPicked = false;
	tapPointerId = pointer.finger;
	m_StartPos = currentPosition = pointer.position;
	secondsSinceMove = 0;
}

void EnvInteract::OnDrag(const Pointer& pointer) {
	if (pointer.finger == tapPointerId)
		currentPosition = pointer.position;
}

void EnvInteract::OnPointerUp(const Pointer& pointer) {
	if (pointer.finger != tapPointerId)
		return;
	tapPointerId = -1;
	const bool isCovered = IsOverWidget(pointer.position); // by a window that another finger has opened meanwhile
	if (!isCovered && tapTimer < tapSeconds && ScreenDistance(m_StartPos, pointer.position) < tapWithin && UIController::instance)
		PlayerInteraction::instance->OnTap(pointer.position);
	EndHold();
}

// ---- the interact button

void EnvInteract::OnActionBtnDown() {
	if (actionBtnHoldStarted)
		return;
	actionBtnHoldStarted = true;
	paintsOn = hasPicked = false;
}

void EnvInteract::OnActionBtnUp() {
	if (!actionBtnHoldStarted)
		return;
	actionBtnHoldStarted = false;
	EndHold();
}

void EnvInteract::OnInGameAd() {
	actionBtnHoldStarted = false;
	tapPointerId = -1;
	EndHold();
}

bool EnvInteract::IsFingerResting() const {
	return tapPointerId >= 0 && ScreenDistance(m_StartPos, currentPosition) < steadyWithin;
}

void EnvInteract::EndHold() {
	PlayerInteraction::instance->OnLetGo();
	isPlayerInstructed = false;
	tapTimer = 0;
	if (paintsOn)
		ToolsManager::instance->SetAutoUseButton(false);
	if (std::exchange(pickUpTimerStarted, false))
		EnablePickupBarUI(false);
}

void EnvInteract::EnablePickupBarUI(bool enable) {
	UIController::instance->UpdatePickupFillBar(0);
	UIController::instance->EnablePickupFillBar(enable);
}

// ---- long presses

void EnvInteract::OnEveryFrame() {
	CheckFirstSwipe();
	if (tapPointerId >= 0) {
		StepTouch();
	} else if (actionBtnHoldStarted) {
		tapTimer += FrameTime();
	} else {
		return;
	}
	StepHold();
}

// Makes a resting finger target what it touches. A swiping finger only looks around.
void EnvInteract::StepTouch() {
	const bool wasResting = tapTimer > minHoldToStartPickup;
	tapTimer += FrameTime();
	if (!IsFingerResting())
		PlayerInteraction::instance->OnLetGo();
	else if (!wasResting && tapTimer > minHoldToStartPickup)
		PlayerInteraction::instance->OnTouch(currentPosition);
}

void EnvInteract::CheckFirstSwipe() {
	if (firstSwiped)
		return;
	secondsSinceMove += FrameTime();
	if (Controlsmanager::instance->touchpad->Movement() == Vec2{})
		return;
	firstSwipeTimer += std::min(std::exchange(secondsSinceMove, 0), swipePause);
	if (firstSwipeTimer < swipeSeconds)
		return;
	firstSwipeTimer = 0;
	firstSwiped = true;
	IfThere(GameTutorialManager::instance)->OnSubTaskComplete("Control_T0", "Controls_T0_Swipe");
}

std::string EnvInteract::CheckToPickItem() const {
	const Ref<GameController> game = GameController::instance;
	const Ref<PlayerInteraction> look = PlayerInteraction::instance;
	if (game->currentPicketItem)
		return "Already Picked An Item!";
	if (game->currentPickedTool)
		return "Tool in Hand Already!";
	if (!look->interactingObj || !look->currentInteractingObj)
		return "Point On Placed Item To Pick";
	if (game->IsMountedOnTrolley())
		return "Cannot Pick Item While On Trolley!";

	if (const Ref<ItemPickandPlace> item = look->interactingObj->Find<ItemPickandPlace>()) {
		if (!item->itemsSavingProps || !item->itemsSavingProps->isPlacedRight)
			return "Tap To Interact!";
		return item->CanPickItem() && !item->IsGliding() ? "" : "Can not Pick Item!";
	}
	if (const Ref<IPickableDetectorHandler> shelf = look->interactingObj->Find<IPickableDetectorHandler>()) {
		if (!shelf->IsPlacedRight())
			return "Tap To Interact";
		return shelf->CanPickItem() ? "" : "Can not Pick Item!";
	}
	return "Tap To Interact!";
}

// Lets the brush paint all that the player looks at while he holds the button, or a finger on the view. The finger has to rest first, since a
// swipe only looks around.
void EnvInteract::StepPainting() {
	const bool isSteady = actionBtnHoldStarted ? tapTimer > buttonSeconds : tapTimer > tapSeconds && IsFingerResting();
	if (ToolsManager::instance->isAutoUse || !isSteady || PaintBrushTool::Held()->paintCount < 1)
		return;
	paintsOn = true;
	ToolsManager::instance->SetAutoUseButton(true);
}

void EnvInteract::StepHold() {
	if (PaintBrushTool::Held()) {
		StepPainting();
		return;
	}
	if (const Ref<IToolAction> carried = ItemPickandPlace::Held<IToolAction>()) { // such as a water gun
		if (actionBtnHoldStarted && tapTimer > buttonSeconds)
			carried->AutoPerformAction();
		return;
	}
	const std::string refusal = CheckToPickItem();
	if (!pickUpTimerStarted) {
		const bool isSteady = actionBtnHoldStarted || IsFingerResting();
		if (isSteady && tapTimer > minHoldToStartPickup && refusal.empty()) {
			pickUpTimerStarted = true;
			tapTimer = minHoldToStartPickup;
			EnablePickupBarUI(true);
		}
	} else if (!refusal.empty()) {
		if (!isPlayerInstructed) {
			isPlayerInstructed = true;
			Say(refusal);
			EnablePickupBarUI(false);
			pickUpTimerStarted = false;
		}
	} else {
		isPlayerInstructed = false;
		if (tapTimer < holdTimeToPick)
			UIController::instance->UpdatePickupFillBar(tapTimer / holdTimeToPick);
		else
			PickAimedAt();
	}
}

void EnvInteract::PickAimedAt() {
	pickUpTimerStarted = false;
	hasPicked = true; // releasing the button must not also tap
	tapPointerId = -1;
	tapTimer = 0;
	EnablePickupBarUI(false);
	PlayerInteraction::instance->OnLetGo();
	const Ref<SceneObject> object = PlayerInteraction::instance->interactingObj;
	if (const Ref<ItemPickandPlace> item = object->Find<ItemPickandPlace>())
		item->OnPickItem();
	else
		IfThere(object->Find<IPickableDetectorHandler>())->PickItem();
}
