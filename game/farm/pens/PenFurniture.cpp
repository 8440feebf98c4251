/*
 * Takes furniture from the player's hands into the slots of pens and back. Picking a thing up
 * frees its slot and marks the open ones, FindHolder() follows the player's eye from slot to slot,
 * and a successful placement or a throw ends in EndCarrying(), which clears the marks. penSlot and
 * slotData stay set while the thing is carried: a throw needs them to put it back, and GoInto() to
 * see where it came from.
 */
#include "game/farm/pens/PenFurniture.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/render/Effects.h"
#include "game/catalogue/GoodsItemData.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/pens/PensManager.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/tools/HeldTool.h"
#include "game/shell/Permissions.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

REGISTER(PenFurniture)

// ---- hints

void PenFurniture::OfferToPick() {
	OfferTap(Object(), (IsPlacedRight() ? "Tap And Hold To Pick " : "Tap To Pick ") + itemName);
	if (May(Permission::Sell))
		OfferPrice(itemSellPrice);
}

void PenFurniture::OfferToTool() {
	if (IsToolHeld(sellTool))
		PlacableItem::OnHoverItems();
}

void PenFurniture::TapWithTool() {
	if (!IsToolHeld(sellTool))
		Say("Already Picked A Tool");
	else if (MayPickUp())
		OnSellItem();
}

// ---- carrying

void PenFurniture::OnNewSpawnItem() {
	PlacableItem::OnNewSpawnItem();
	if (isObjectInteracting)
		PensManager::instance->HighlightSlotsFor(*this);
}

void PenFurniture::OnPickItem() {
	if (!MayPickUp())
		return;
	isPlacingDynamically = true;
	// Freed before the slots are marked, so that the place the thing came from already counts as
	// unoccupied. A thing that has had no slot yet is passed over.
	IfThere(penSlot)->OnFreeSlot();
	PensManager::instance->HighlightSlotsFor(*this);
	OnStartItemPlacement();

	PlacingLessons::OnTaken(itemsSavingProps->Key(), PlacingLesson());
	GameController::instance->currentPicketItem = Object();
}

std::optional<Pose> PenFurniture::FindHolder(const std::vector<PlacementRayHitData>&) {
	const Ref<SceneObject> eye = PlayerInteraction::instance->Object();
	const Ref<PenPlacementSlot> slot = PensManager::instance->FindFreeSlot(*this, eye->Position(), eye->Rotation().Forward());
	// The markers change only when the aim moves to another slot or to none, not on every call.
	if (slot != aimedSlot) {
		IfThere(aimedSlot)->ShowHighlight(true);
		IfThere(slot)->ShowHighlight(false); // the preview of the carried thing is shown in this slot instead
		aimedSlot = slot;
	}
	return aimedSlot ? std::optional(aimedSlot->slotPosition->WorldPose()) : std::nullopt;
}

void PenFurniture::EndCarrying() {
	isPlacingDynamically = false;
	aimedSlot = none;
	PensManager::instance->HideHighlightSlots(GetSlotType());
	IfThere(navMeshObstacle)->Enable();
}

void PenFurniture::ThrowPickedObjects() {
	if (!IsPlacedRight()) {
		PlacableItem::ThrowPickedObjects();
	} else {
		// Takes the old slot again, which OnPickItem() had freed; penSlot still points to it
		// because picking up doesn't clear it.
		IfThere(penSlot)->OnOccupySlot(Object(), itemsSavingProps->itemUniqueId);
		PutBack();
	}
	EndCarrying();
}

// ---- putting the thing into a slot

void PenFurniture::OnPlaceItemDynamically() {
	if (!isObjectInteracting)
		return;
	if (!canPlaceObject || !aimedSlot || aimedSlot->isOccupied) {
		RefusePlace();
		return;
	}
	// The test for a repeated tap comes first, because GoInto() already claims the slot when it
	// succeeds.
	if (IsTappedAgain() || !GoInto(aimedSlot))
		return;
	const Shared<ItemSavingProps> record = itemsSavingProps;
	record->placedAreaId = owningPen->penID;
	record->isPlacedRight = true;
	RewardXps(0);
	Report(Format("ItmPlcd_{0}_{1}_{2}_{3}", record->placedAreaId, record->mainCatId, record->subCatId, record->itemId));

	ItemPickandPlace::OnPlaceItemDynamically();
	OnEndPlacement();
	EndCarrying();
	AnimatePlacement();
	PlacingLessons::OnPlaced(record->Key(), PlacingLesson());
}

// Without slotData the thing is new, and the pen adds it. Within the same pen only the slot
// changes: a tank carried from slot 2 to slot 0 keeps its record, whose slotIndex becomes 0.
// Otherwise the old pen gives the thing up and the new one takes it over with the same record.
bool PenFurniture::GoInto(Ref<PenPlacementSlot> slot) {
	const Ref<AnimalPen> pen = slot->owningPen;
	if (!slotData) {
		if (!pen->AddToPen(GetSlotType(), Object(), slot))
			return false;
	} else if (slotData->penId == pen->penID) {
		slot->OnOccupySlot(Object(), slotData->uniqueId);
		slotData->slotIndex = slot->slotId;
	} else {
		// Asked before the old pen gives the thing up, so that a refusal leaves that pen's records
		// untouched.
		if (!MayMoveTo(pen))
			return false;
		IfThere(PensManager::instance->GetAnimalPen(slotData->penId))->RemoveFromPen(GetSlotType(), slotData->uniqueId);
		if (!pen->MoveToPen(GetSlotType(), Object(), slot, slotData))
			return false;
	}
	// Set only on success; until then penSlot names the former slot, to which a throw returns the
	// thing.
	penSlot = slot;
	return true;
}

void PenFurniture::AssignToPen(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record) {
	owningPen = pen;
	slotData = record;
}

// ---- loading: first the thing, then its place in the pen

void PenFurniture::OnSpawnSavedItem(Vec3 defaultPosition) {
	PlacableItem::OnSpawnSavedItem(defaultPosition);
	// A negative id is not registered with the farm.
	if (itemsSavingProps->itemUniqueId >= 0)
		FarmManager::instance->RegisterExistingContainer(GetContainerType(), Object(), itemsSavingProps->itemUniqueId);
}

void PenFurniture::OnSpawnSavedItem(Ref<AnimalPen> pen, Shared<ContainerSlotSaveData> record, Ref<PenPlacementSlot> slot) {
	AssignToPen(pen, record);
	penSlot = slot;
	slot->OnSavedOccupySlot(Object(), record->uniqueId);
}

// ---- selling

void PenFurniture::SellItem() {
	// MayPickUp() tells the player why it refuses, so it is asked only if CheckForSellItem()
	// returned an empty string.
	if (!CheckForSellItem().empty() || MayPickUp())
		TakeToolAndSell();
}

// Sells the thing, and removes its records from the pen: after a restart, another thing may get its number.
void PenFurniture::OnSellItem() {
	// A thing that has never stood in a pen has no slotData, and goes straight to the sale.
	if (slotData) {
		IfThere(owningPen)->RemoveFurniture(slotData);
		FarmManager::instance->RemoveContainer(GetContainerType(), slotData->uniqueId);
	}
	PlacableItem::OnSellItem();
}
