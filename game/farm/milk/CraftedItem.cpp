/*
 * Moves a crafted item through the states of its way to the market. A worker may lift it only
 * while it is AtStation; after that it is either dropped, which makes it AtStation again, or ends
 * as InCustomerRack. The worker calls use the record without testing it, so CanEmployeePick has to
 * be asked first.
 */
#include "game/farm/milk/CraftedItem.h"

#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "game/farm/hub/FarmContainerType.h"

REGISTER(CraftedItem)

FarmContainerType CraftedItem::GetContainerType() const { return FarmContainerType::None; }

void CraftedItem::ShowModels(bool show) {
	for (const Ref<Model>& model : Object()->FindAllBelow<Model>())
		model->Enable(show);
}

void CraftedItem::OnSellItemAtCounter() {
	LogInfo("{0} sold at counter", GetDisplayName());
	Destroy(Object());
}

// ---- workers carry the item to the market

bool CraftedItem::CanEmployeePick() const {
	return isInitialized && craftedItemSaveData && craftedItemSaveData->state == int(CraftedItemState::AtStation);
}

void CraftedItem::OnPickedByEmployee() {
	craftedItemSaveData->state = int(CraftedItemState::PickedByEmployee);
	DisablePhysics();
}

void CraftedItem::OnDroppedByEmployee() {
	craftedItemSaveData->state = int(CraftedItemState::AtStation);
	// Still under the worker's hand, the item would go on moving with the worker.
	Object()->PutUnder(none);
	EnablePhysics();
}

void CraftedItem::OnPlacedInRackByEmployee() {
	craftedItemSaveData->state = int(CraftedItemState::InCustomerRack);
}

// Makes the item solid, but doesn't let it fall: animals that walk by would push it off its table.
void CraftedItem::EnablePhysics() {
	IfThere(rb)->isKinematic = true;
	IfThere(itemCollider)->isTrigger = false;
	IfThere(itemCollider)->Enable();
}

// Without its collider, the carried item doesn't bump into things. The body stays kinematic, so it
// follows the hand and doesn't fall.
void CraftedItem::DisablePhysics() {
	IfThere(rb)->isKinematic = true;
	IfThere(itemCollider)->Disable();
}
