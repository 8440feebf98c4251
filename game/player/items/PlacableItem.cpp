/*
 * Handles an item that the player takes up, sets down, throws or sells, and its return after a
 * restart. A tap leads through OnInteract to TakeUp; an item with canPlaceDynamically then stays
 * in placement until it is set down, thrown or put back, while others are fixed to the camera.
 * currentPicketItem in GameController tells the rest of the game what is held. The flags in the
 * saving record decide where OnSpawnSavedItem puts the item.
 */
#include "game/player/items/PlacableItem.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/RigidBody.h"
#include "game/player/items/ItemPlace.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/tools/HeldTool.h"
#include "game/progression/tutorial/ItemLessons.h"
#include "game/ui/UIController.h"

REGISTER(PlacableItem)

// ---- hints

void PlacableItem::OnHoverItems() {
	if (IsToolHeld(sellTool)) {
		OfferPrice(itemSellPrice);
		Hint(sellText);
		OfferAction();
	} else if (GameController::instance->HoldsNothing()) {
		OfferTap(Object(), "Tap To Pick " + itemName);
	}
}

// ---- taps

void PlacableItem::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	if (game->AreHandsFree())
		TakeUp();
	else if (!game->currentPickedTool)
		Say(FullHandsText());
	else if (IsToolHeld(sellTool))
		OnSellItem();
	else
		Say("Already Picked A Tool");
}

void PlacableItem::TakeUp() {
	if (canPlaceDynamically) {
		LeavePlace();
		// Gives up the old spot: SavePlaces no longer skips the item while it is held.
		itemsSavingProps->isPlacedRight = itemsSavingProps->positionSaved = false;
		OnStartItemPlacement();
	} else {
		SetObjectToCam();
	}

	ItemLessons::OnItemPicked(itemsSavingProps->Key());
	GameController::instance->currentPicketItem = Object();
}

// ---- setting down and throwing

void PlacableItem::OnPlaceItemDynamically() {
	if (!isObjectInteracting || !canPlaceDynamically)
		return;
	if (!canPlaceObject) {
		RefusePlace();
		return;
	}
	// Asked before anything is changed, so a refusal leaves the item in the player's hands.
	if (const Ref<ItemPlace> here = PlaceHere(); here && !here->MayPlace(this))
		return;
	ItemPickandPlace::OnPlaceItemDynamically();
	itemsSavingProps->isPlacedRight = WorksHere(); // true: after a restart, the item stands fast and joins its room again
	OnEndPlacement();
	itemsSavingProps->isPlacedRight ? JoinPlace() : LeavePlace();
	// Tested after joining or leaving, so an item set down where it doesn't work, or where no
	// place took it, brings no reward and doesn't count for a lesson.
	if (place) {
		RewardXps(0);
		ItemLessons::OnItemPlaced(itemsSavingProps->Key());
	}
	AnimatePlacement();
}

void PlacableItem::ThrowPickedObjects() {
	if (!canPlaceDynamically) {
		ItemPickandPlace::ThrowPickedObjects();
		return;
	}
	// The pose is taken first, so that the throw starts from the hand.
	TakeHandPose();
	StartThrowRoutine(true);
	OnEndPlacement();
}

void PlacableItem::ResetDynamicItemColliders(bool isPlacedRight, bool enableChildColliders) {
	ItemPickandPlace::ResetDynamicItemColliders(isPlacedRight, enableChildColliders);
	IfThere(Find<NavObstacle>())->Enable(); // it was off while the item was carried
}

// Needs the old pose still in the record. While the item is held, SavePlaces spares that pose only
// if isPlacedRight is still set, so this doesn't go with a TakeUp that clears the flag.
void PlacableItem::PutBack() {
	ComeOutOfHands();
	ResetDynamicItemColliders(true, true);
	Object()->layer = defaultLayer;
	Object()->SetPosition(itemsSavingProps->itemPosition);
	Object()->SetRotation(itemsSavingProps->itemRotation);
	GameController::instance->currentPicketItem = none;
	OnEndPlacement();
	MovePlayerOut();
}

// ---- creating the item, from its box or from its saved record

void PlacableItem::OnNewSpawnItem() {
	const Ref<GameController> game = GameController::instance;
	SetDefaultValues();
	// With full hands the new item is neither activated nor made the held one, though its default
	// values are already set.
	if (!game->HoldsNothing()) {
		Say("Item is already picked");
		return;
	}
	Object()->Activate();
	if (canPlaceDynamically) {
		OnStartItemPlacement();
	} else {
		TakeHandPose();
		itemCondition = ItemState::ready;
		UIController::instance->OnChangeInteraction(InteractType::Pick, true);
		UIController::instance->EnableThrowBtn(true);
	}
	game->currentPicketItem = Object();
}

void PlacableItem::OnSpawnSavedItem(Vec3 defaultPosition) {
	SetDefaultValues();
	Object()->SetPosition(defaultPosition);
	// With neither flag set, the item stays at defaultPosition and the saved rotation isn't used.
	if (itemsSavingProps->isPlacedRight || itemsSavingProps->positionSaved) {
		Object()->SetPosition(itemsSavingProps->itemPosition);
		Object()->SetRotation(itemsSavingProps->itemRotation);
	}
	ResetDynamicItemColliders(itemsSavingProps->isPlacedRight, true);
	if (!itemsSavingProps->isPlacedRight)
		return;
	JoinPlace();
	MovePlayerOut(); // it may stand where the player begins
}
