/*
 * Keeps track of what stands in a slot, and snaps the thing to the slot's pose.
 */
#include "game/farm/pens/PenPlacementSlot.h"

#include "engine/core/Register.h"
#include "engine/render/Model.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/player/items/ItemPickandPlace.h"

REGISTER(PenPlacementSlot)

void PenPlacementSlot::ShowHighlight(bool show) {
	IfThere(highlightIndicator)->Activate(show);
}

void PenPlacementSlot::OnOccupySlot(Ref<SceneObject> object, int uniqueId) {
	OnSavedOccupySlot(object, uniqueId);
	ShowHighlight(false);
}

void PenPlacementSlot::OnSavedOccupySlot(Ref<SceneObject> object, int uniqueId) {
	isOccupied = true;
	placedObject = object;
	placedObjectUniqueId = uniqueId;
	// The slot counts as occupied even when there is nothing to move or no pose to move it to.
	if (!object || !slotPosition)
		return;
	object->SetPosition(slotPosition->Position());
	object->SetRotation(slotPosition->Rotation());
	// Must follow both setters, so that the item sees its new pose.
	IfThere(object->Find<ItemPickandPlace>())->UpdateItemSavingPosAndRotation();
}

void PenPlacementSlot::OnFreeSlot() {
	isOccupied = false;
	placedObject = none;
	placedObjectUniqueId = -1;
}
