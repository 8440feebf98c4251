/*
 * Carries one gun through its repair, keeping the models on it and its saved record in step.
 * BeOrdered writes the record of broken parts and SpawnGunParts builds the gun from it, so the
 * record has to exist first. While `counter` is set, hovering and taps go to the counter;
 * GunSettingOnAcceptOrder clears it, and from then on the gun answers for itself. Each fitted part
 * leads back to CheckRepairDamagePartsTaskIsComplete, whose result, isGunPrepared, decides where
 * the player is sent next.
 */
#include "game/gunshop/repair/AssembleGun.h"

#include "engine/core/Register.h"
#include "engine/physics/RigidBody.h"
#include "game/business/counter/CounterCamera.h"
#include "game/catalogue/ItemData.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/counters/GunRepairCounter.h"
#include "game/gunshop/counters/GunShopCustomer.h"
#include "game/gunshop/repair/GunPartChangeSlot.h"
#include "game/gunshop/repair/GunRepairFurniture.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/repair/GunsRepairUI.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

REGISTER(AssembleGun)

static const Lesson takingParts{"RepairGun", "GunPartInventory"}, furnishing{"RepairGun", "RepairFurniturePlace"};
static const Lesson bringing{"RepairGun", "GunPlaceOnTable"}, repairing{"RepairGun", "DamageGunPrepared"};

// ---- the order

void AssembleGun::BeOrdered(const CustomerRepairOrder& order) {
	orderSaveableData = New<OrderSaveableData>();
	orderSaveableData->orderType = int(order.requiredTask);
	orderSaveableData->gunTypeId = int(gun.gunType);
	orderSaveableData->gunCondition = int(order.gunCondition);
	// Only broken parts get a record. A slot without one counts as whole and accepts no spare
	// part.
	for (const GunPartType type : order.needsToRepairGunParts) {
		const Shared<GunPartSaveableData> part = New<GunPartSaveableData>();
		part->gunPartType = int(type);
		orderSaveableData->gunPartSaveableData.push_back(part);
	}
	SpawnGunParts();
}

void AssembleGun::GunSettingOnAcceptOrder(int counterId, Ref<GunShopCustomer> owner) {
	orderSaveableData->customerId = owner->customerID;
	orderSaveableData->counterId = counterId;
	orderSaveableData->MoveTo(GunPlaceArea::RepairCounter);
	isGunPickable = true;
	// From here on OnHoverItems and OnInteract no longer pass through to the counter, so the gun
	// itself can be picked up.
	counter = none;
	GunsManager::instance->AddCustomerGun(this);
}

// ---- the gun's parts

void AssembleGun::SpawnGunParts() {
	for (const SpecificGunPart& part : gun.gunsPart) {
		const Ref<GunPartChangeSlot> slot = part.gunPartChangeSlot;
		// The first entry of gunPartData is the part a gun normally has, so each part needs at
		// least one entry.
		const ItemKey usual = part.gunPartData.at(0).gunItemData->Key();
		const Shared<GunPartSaveableData> record = orderSaveableData->FindPart(part.partType);
		slot->gunRef = this;
		slot->partType = part.partType;
		slot->gunPartSaveableData = record;
		if (record && record->IsBroken()) {
			// A broken part has the usual item's key in its record, though the slot shows the
			// damaged model.
			record->SetKey(usual);
			slot->Show(part.damagePartPrefab);
		} else {
			const Ref<ItemDatabase> fitted = record ? GameManager::instance->GetItem(record->Key()) : none; // none: an unbroken part, or one no longer sold
			slot->Show((fitted ? fitted : GameManager::instance->GetItem(usual))->itemPrefab);
		}
	}
	// Only works out isGunPrepared and the colliders. With false, building a gun that is already
	// whole announces nothing.
	CheckRepairDamagePartsTaskIsComplete(false);
}

void AssembleGun::MoveToRepairedParts(Shared<GunPartSaveableData> part) {
	// The record changes lists only once. When a fitted part is swapped again, its record is no
	// longer in the first list, so nothing is erased and no duplicate is added.
	if (std::erase(orderSaveableData->gunPartSaveableData, part))
		orderSaveableData->gunPartSaveableDataRef.push_back(part);
}

void AssembleGun::CheckRepairDamagePartsTaskIsComplete(bool canShowIns) {
	isGunPrepared = true;
	// One broken part is enough to make the result false. Parts without a record count as
	// occupied.
	for (const SpecificGunPart& part : gun.gunsPart)
		isGunPrepared = isGunPrepared && part.gunPartChangeSlot->IsOccupied();
	EnableChildBoxes(isGunPrepared); // the boxes make aiming at the gun easier, but would cover broken parts
	if (!isGunPrepared || !canShowIns)
		return;
	Say("Gun is ready, Now Gun place at Repaired Gun Rack");
	// Until the lesson is done, finishing the gun also takes the player away from the table. Later
	// the player leaves by himself.
	if (!repairing.IsDone()) {
		repairing.Teach("OnDamageGunPrepared");
		GunsRepairUI::instance->RepairFurnitureLeaveBtnClicked();
	}
}

void AssembleGun::EnableUI(bool enable) {
	for (const SpecificGunPart& part : gun.gunsPart)
		part.gunPartChangeSlot->ShowCircle(enable);
}

// ---- carrying the gun

void AssembleGun::LieAt(Ref<SceneObject> place, Ref<SceneObject> parent) {
	// The new parent comes first, because the local scale set below is relative to it. The body is
	// made kinematic so that physics doesn't push the gun off its place.
	Object()->PutUnder(parent);
	Object()->SetPosition(place->Position());
	Object()->SetRotation(place->Rotation());
	Object()->SetLocalScale({1, 1, 1});
	EnableOwnColliders(true);
	if (const Ref<RigidBody> body = Find<RigidBody>())
		body->isKinematic = true;
}

void AssembleGun::ResetGunPlaceArea() {
	// Clears the link on both sides, so that the table is free for another gun. The record is
	// reset even if the gun lay on no table, so a caller that has a new place for it must write
	// that place afterwards.
	if (const Ref<GunRepairFurniture> table = std::exchange(repairTableRef, none))
		table->gunNeedToRepair = none;
	orderSaveableData->repairTableId = -1;
	orderSaveableData->MoveTo(GunPlaceArea::None);
}

// Shows the counter's hint as long as the order is neither accepted nor refused.
void AssembleGun::OnHoverItems() {
	if (counter) {
		counter->OnHoverItems();
		return;
	}
	if (isGunPickable && GameController::instance->AreHandsFree() && !CounterCamera::ofPlayer)
		OfferTap(Object(), "Tap To Pick " + gun.gunName);
	// The gun covers part of the table, so looking at the gun has to refresh the table's "Repair"
	// button too.
	if (repairTableRef && !repairTableRef->IsPlayerThere())
		repairTableRef->OfferRepair();
}

void AssembleGun::TurnOffOutline() {
	IfThere(repairTableRef)->TurnOffOutline();
}

// Returns the first reason that forbids picking up the gun, or an empty text if it may be taken.
std::string AssembleGun::WhyNot() const {
	const Ref<GameController> game = GameController::instance;
	if (game->currentPickedTool)
		return "Already Picked A Tool";
	if (!game->AreHandsFree() || !isGunPickable)
		return "Item is already Selected";
	if (!takingParts.IsDone() || !furnishing.IsDone())
		return "Follow Tutorial Instructions First!";
	// Between these two lessons the gun has to stay on the table, or the player could carry it off
	// before learning to repair it.
	if (bringing.IsDone() && !repairing.IsDone())
		return "First Repair The Gun!";
	return "";
}

std::string AssembleGun::Errand() const {
	return isGunPrepared ? "Place Gun On Repaired Gun Shelf" : "Place Gun On Repair Desk To Repair";
}

void AssembleGun::OnInteract() {
	if (counter) {
		counter->OnInteract();
		return;
	}
	if (const std::string reason = WhyNot(); !reason.empty()) {
		Say(reason);
		return;
	}
	SetObjectToCam();
	// The gun leaves its table in the record as well: the area becomes None and the table id -1
	// while it is carried.
	ResetGunPlaceArea();
	GameController::instance->currentPicketItem = Object();
	UIController::instance->UpdateGameProgressText(true, Errand());
	GunsManager::instance->CheckRepairTableTutorialDisplayed();
}

void AssembleGun::ThrowPickedObjects() {
	PlacableItem::ThrowPickedObjects();
	GunShopManager::instance->UpdateGameProgressBar(); // removes the line that told the player where to bring the gun
}
