#include "game/player/interaction/EnvInteract.h"

#include "engine/core/Register.h"
#include "engine/input/Input.h"
#include "engine/ui/Fingers.h"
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
static constexpr float tapSeconds = 0.5f; // a longer press paints or sprays until it ends
static constexpr float swipeSeconds = 0.5f, swipePause = 0.1f; // shorter pauses count as swiping: slow fingers are reported less than once a frame

void EnvInteract::OnCreated() {
	BecomeInstance(instance);
	onButtonDown.Subscribe({this, &EnvInteract::OnButtonDown});
}

// ---- begin and end of a press

// Begins a press. The second one of a double tap does nothing if the first one has changed what the player holds, switched a tool on or off, or
// sold, bought or used up a thing: it would undo that, or use the thing behind.
void EnvInteract::BeginPress(int presser, Vec2 place) {
	if (tapPointerId != nobody)
		return;
	tapPointerId = presser;
	m_StartPos = place;
	tapTimer = secondsSinceMove = 0;
	const Ref<IToolAction> carried = ItemPickandPlace::Held<IToolAction>();
	const std::pair hands(GameController::instance->currentPicketItem, ToolsManager::instance->isAutoUse || (carried && carried->IsOn()));
	stage = IsDoubleTap() && (hands != handsBefore || PlayerInteraction::instance->HasUsedUp()) ? Stage::Spent : Stage::Open;
	if (stage == Stage::Open)
		handsBefore = hands;
}

void EnvInteract::EndPress() {
	tapPointerId = nobody;
	EndPickUp();
	if (stage != Stage::Painting)
		return;
	stage = Stage::Spent;
	ToolsManager::instance->SetAutoUseButton(false);
	IfThere(ItemPickandPlace::Held<IToolAction>())->PerformAction(); // switches the water off
}

void EnvInteract::OnInGameAd() {
	if (tapPointerId == nobody)
		return;
	EndPress();
	stage = Stage::Spent;
}

void EnvInteract::EndTouch() {
	if (tapPointerId != actionButton)
		OnInGameAd();
}

void EnvInteract::OnButtonDown() {
	EndTouch();
	IfThere(PlayerInteraction::instance)->OnPress(ScreenSize() * 0.5f);
}

// ---- fingers on the view

static float ScreenDistance(Vec2 a, Vec2 b) {
	return (a - b).Length() / ScreenSize().y * screenHeight;
}

void EnvInteract::OnPointerDown(const Pointer& pointer) {
	if (tapPointerId == nobody)
		PlayerInteraction::instance->OnPress(pointer.position);
	BeginPress(pointer.finger, pointer.position);
}

// Ends the press of a finger that leaves its place: from then on, it only looks around. A pick-up that has begun goes on: it takes the item on
// which the finger landed, if the finger is still on it, and otherwise the one under the crosshair.
void EnvInteract::OnDrag(const Pointer& pointer) {
	const bool isSteady = ScreenDistance(m_StartPos, pointer.position) < steadyWithin;
	if (pointer.finger == tapPointerId && stage == Stage::Open && !isSteady && !(pickUpTimer > 0 && PlayerInteraction::instance->IsOnTouched(pointer.position)))
		stage = Stage::Spent;
}

void EnvInteract::OnPointerUp(const Pointer& pointer) {
	if (pointer.finger != tapPointerId)
		return;
	const bool isTap = stage == Stage::Open && tapTimer < tapSeconds && ScreenDistance(m_StartPos, pointer.position) < tapWithin;
	const bool isCovered = IsOverWidget(ScreenSize() * 0.5f); // by a window that has opened meanwhile
	if (isTap && !isCovered && UIController::instance)
		PlayerInteraction::instance->OnTap(tapTimer == 0); // a short touch of the joystick begins and ends in one frame
	EndPress();
}

// ---- the action button

void EnvInteract::OnActionBtnDown() { BeginPress(actionButton, {}); }

void EnvInteract::OnActionBtnUp() {
	if (tapPointerId == actionButton)
		EndPress();
}

// ---- long presses

void EnvInteract::OnEveryFrame() {
	CheckFirstSwipe();
	if (tapPointerId == nobody)
		return;
	const bool wasShort = tapTimer <= minHoldToStartPickup;
	tapTimer += FrameTime();
	if (wasShort && tapTimer > minHoldToStartPickup && IsFingerResting())
		PlayerInteraction::instance->LookAtPressed(); // a resting finger means what it touches, and not what is under the crosshair
	StepTool();
	StepPickUp();
}

// Lets the brush paint all that the player looks at. The water gun sprays only while the button is held, since a finger on the view aims it.
void EnvInteract::StepTool() {
	const Ref<PaintBrushTool> brush = PaintBrushTool::Held();
	const Ref<IToolAction> carried = ItemPickandPlace::Held<IToolAction>(); // such as a water gun
	const bool canPaint = brush && brush->paintCount > 0 && !ToolsManager::instance->isAutoUse, canSpray = carried && tapPointerId == actionButton;
	if (stage == Stage::Open && tapTimer >= tapSeconds && (canPaint || canSpray)) {
		stage = Stage::Painting;
		ToolsManager::instance->SetAutoUseButton(true); // does nothing without a brush
	}
	if (stage == Stage::Painting)
		IfThere(carried)->AutoPerformAction();
}

void EnvInteract::StepPickUp() {
	const std::string refusal = CheckToPickItem();
	if (pickUpTimer > 0 && !refusal.empty()) {
		Say(refusal);
		EndPickUp();
	} else if (pickUpTimer > 0) {
		pickUpTimer += FrameTime();
		UIController::instance->UpdatePickupFillBar(pickUpTimer / holdTimeToPick);
		if (pickUpTimer >= holdTimeToPick)
			PickAimedAt();
	} else if (stage == Stage::Open && tapTimer > minHoldToStartPickup && refusal.empty()) {
		pickUpTimer = minHoldToStartPickup;
		EnablePickupBarUI(true);
	}
}

void EnvInteract::EndPickUp() {
	if (std::exchange(pickUpTimer, 0) > 0)
		EnablePickupBarUI(false);
}

void EnvInteract::EnablePickupBarUI(bool enable) {
	UIController::instance->UpdatePickupFillBar(0);
	UIController::instance->EnablePickupFillBar(enable);
}

void EnvInteract::PickAimedAt() {
	stage = Stage::Spent;
	EndPickUp();
	const Ref<SceneObject> object = PlayerInteraction::instance->interactingObj;
	if (const Ref<ItemPickandPlace> item = object->Find<ItemPickandPlace>())
		item->OnPickItem();
	else
		IfThere(object->Find<IPickableDetectorHandler>())->PickItem();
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

// ---- the first lesson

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
