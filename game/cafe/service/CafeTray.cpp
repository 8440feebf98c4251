/*
 * Moves a finished order between its machine, the counter and the player's hand. StandOn puts a
 * tray down, either in a glide or at once, and both ways end in Settle, which turns the colliders
 * on and lets the cafe check its progress. CanPickItem guards the tap offer as well as the tap
 * itself.
 */
#include "game/cafe/service/CafeTray.h"

#include "engine/core/Register.h"
#include "engine/physics/RigidBody.h"
#include "game/business/furniture/Places.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/service/CafeDeliveryCounter.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(CafeTray)

void CafeTray::OnCreated() {
	itemsSavingProps = New<ItemSavingProps>(); // a record outside the list of saved items, since the cafe saves its trays itself
	defaultParent = Object()->Parent();
	Find<RigidBody>()->isKinematic = true;
}

static constexpr float arc = 0.12f;

void CafeTray::StandOn(Ref<SceneObject> place, float seconds) {
	if (seconds > 0) {
		GlideTo(place, seconds, arc).Then({this, &CafeTray::Settle});
		return;
	}
	PutInto(Object(), place);
	Settle();
}

void CafeTray::Settle() {
	EnableOwnColliders(true);
	// Kinematic, so that gravity and knocks don't move the tray off its place.
	Find<RigidBody>()->isKinematic = true;
	CafeManager::instance->CheckProgress(false);
}

bool CafeTray::IsLoose() const {
	// A tray that stands in a place has another parent than the one noted in OnCreated.
	return Object()->Parent() == defaultParent;
}

bool CafeTray::CanPickItem() {
	return !IsReserved() && !CafeManager::instance->cafeDeliveryCounter->IsPromised(this);
}

// ---- the player carries it

void CafeTray::OnHoverItems() {
	if (GameController::instance->AreHandsFree() && CanPickItem())
		OfferTap(Object(), "Tap To Pick " + itemName);
}

void CafeTray::OnInteract() {
	// Asked again, since a waiter or guest may have claimed the tray after the tap was offered.
	if (!CanPickItem())
		return;
	if (!GameController::instance->AreHandsFree()) {
		Say(GameController::instance->currentPickedTool ? "Cannot Interact With The Tool" : "Item is already picked");
		return;
	}
	SetObjectToCam();
	GameController::instance->currentPicketItem = Object();
	CafeManager::instance->CheckProgress(false);
}

void CafeTray::ThrowPickedObjects() {
	if (itemCondition == ItemState::picking)
		Say("Products Placing On Counter"); // the tray is still moving into the player's hand
	else
		PlacableItem::ThrowPickedObjects();
}
