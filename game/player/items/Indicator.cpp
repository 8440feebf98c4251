/*
 * Remembers which object stands on a spot. Occupying the spot hides it; freeing it doesn't show it
 * again, which takes EnableIndicator().
 */
#include "game/player/items/Indicator.h"

#include "engine/core/Register.h"

REGISTER(Indicator)

void Indicator::OnOccupyIndicator(Ref<SceneObject> item) {
	placedItem = item;
	isOccupied = true;
	Object()->Deactivate();
}

void Indicator::ResetIndicator(Ref<SceneObject> heldObject) {
	// An object that isn't the one placed here can't free the spot.
	if (!isOccupied || (heldObject && heldObject != placedItem))
		return;
	isOccupied = false;
	placedItem = none;
}

void Indicator::EnableIndicator() {
	if (!isOccupied)
		Object()->Activate();
}

void Indicator::DisablePlacedItem() {
	IfThere(placedItem)->Deactivate();
	ChangePlacedItemCollider(true);
}

void Indicator::ChangePlacedItemCollider(bool enable) {
	if (const Ref<Collider> shape = placedItem ? placedItem->Find<Collider>() : none)
		shape->Enable(enable);
}
