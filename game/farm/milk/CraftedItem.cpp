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

// ---- carried to the market

bool CraftedItem::CanEmployeePick() const {
	return isInitialized && craftedItemSaveData && craftedItemSaveData->state == int(CraftedItemState::AtStation);
}

void CraftedItem::OnPickedByEmployee() {
	craftedItemSaveData->state = int(CraftedItemState::PickedByEmployee);
	DisablePhysics();
}

void CraftedItem::OnDroppedByEmployee() {
	craftedItemSaveData->state = int(CraftedItemState::AtStation);
	Object()->PutUnder(none);
	EnablePhysics();
	if (rb) {
		rb->SetVelocity({});
		rb->SetAngularVelocity({});
	}
}

void CraftedItem::OnPlacedInRackByEmployee() {
	craftedItemSaveData->state = int(CraftedItemState::InCustomerRack);
}

void CraftedItem::EnablePhysics() {
	if (rb) {
		rb->isKinematic = false;
		rb->hasGravity = true;
	}
	if (itemCollider) {
		itemCollider->isTrigger = false;
		itemCollider->Enable();
	}
	SettleDown();
}

// Soon no animal that walks by knocks it off the table any more.
Routine CraftedItem::SettleDown() {
	Await(Seconds(1));
	Await(Until([this] { return !rb || rb->isKinematic || rb->IsAsleep(); }));
	if (rb)
		rb->isKinematic = true;
}

void CraftedItem::DisablePhysics() {
	if (rb) {
		rb->isKinematic = true;
		rb->hasGravity = false;
	}
	IfThere(itemCollider)->Disable();
}
