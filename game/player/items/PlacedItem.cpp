/*
 * Lets the player reach an item through another object that lies over it or stands in for it.
 * PlacedItem gives its own hints and passes the tap on, while PickableDetecter forwards hover, tap
 * and outline unchanged.
 */
#include "game/player/items/PlacedItem.h"

#include "engine/core/Register.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/tools/HeldTool.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(PlacedItem)
REGISTER(PickableDetecter)
REGISTER(ObjectPlacingPoint)

void PlacedItem::OnHoverItems() {
	if (GameController::instance->AreHandsFree()) {
		Hint("Tap To Pick " + placingItem->itemName);
		OfferOutline(Object());
	} else if (IsToolHeld(sellTool)) {
		OfferPrice(placingItem->itemSellPrice);
		Hint("Tap to Sell!");
		OfferAction();
	}
}

void PlacedItem::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	if (game->HoldsNothing()) {
		// The item itself decides whether it can be taken. If the hands are still empty
		// afterwards, this cover stays active for another try; otherwise it is switched off, as
		// nothing lies under it now.
		IfThere(placingItem->Find<InteractableObjects>())->OnInteract();
		if (game->HoldsNothing())
			return; // the item can't be taken now
		Object()->Deactivate();
	} else if (IsToolHeld(sellTool)) {
		placingItem->OnSellItem();
	} else if (game->currentPickedTool) {
		Say("Already Picked A Tool");
	}
}

// ---- the collider that stands in for another thing

Ref<InteractableObjects> PickableDetecter::Target() const {
	return detecterContaniningItem ? detecterContaniningItem->Find<InteractableObjects>() : none;
}

void PickableDetecter::OnHoverItems() {
	IfThere(Target())->OnHoverItems();
}

void PickableDetecter::OnInteract() {
	IfThere(Target())->OnInteract();
}

void PickableDetecter::TurnOffOutline() {
	IfThere(Target())->TurnOffOutline();
}
