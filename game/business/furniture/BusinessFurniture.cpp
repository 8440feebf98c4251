#include "game/business/furniture/BusinessFurniture.h"

#include "engine/core/Register.h"
#include "game/player/items/ItemPlace.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/Report.h"
#include "game/ui/Hud.h"

REGISTER(BusinessFurniture)

void BusinessFurniture::Join(bool join) {
	if (std::exchange(isJoined, join) != join)
		join ? OnJoin() : OnLeave();
}

// ---- moving

void BusinessFurniture::TakeUp() {
	if (GameController::instance->HasJustPutItemAway())
		return;
	if (const std::string reason = WhyBusy(); !reason.empty()) {
		Say(reason);
		return;
	}
	const bool stoodThere = itemsSavingProps->isPlacedRight;
	const Ref<ItemPlace> home = std::exchange(place, none); // so that TakeUp doesn't take the piece out of its business
	PlacableItem::TakeUp();
	place = home;
	itemsSavingProps->isPlacedRight = stoodThere;
}

bool BusinessFurniture::IsHome() const {
	const Ref<TriggerArea> area = LastArea(homeArea);
	return area && area->areaId == areaId;
}

void BusinessFurniture::OnPlaceItemDynamically() {
	if (!isObjectInteracting)
		return;
	PlacableItem::OnPlaceItemDynamically();
	if (isObjectInteracting)
		return; // the player was told why the piece can't stand here
	BecomePassable();
	Join(itemsSavingProps->isPlacedRight);
	if (itemsSavingProps->isPlacedRight)
		OnSetDown();
	if (!IsHome())
		return;
	RewardXps(0);
	if (!placedEvent.empty())
		Report(Format("{0}_{1}_{2}_{3}", placedEvent, itemsSavingProps->mainCatId, itemsSavingProps->subCatId, itemsSavingProps->itemId));
}

// Puts a piece that the player is moving back where it stood. Throws a new or loose piece.
void BusinessFurniture::ThrowPickedObjects() {
	if (!canPlaceDynamically || !itemsSavingProps->isPlacedRight) {
		PlacableItem::ThrowPickedObjects();
		return;
	}
	PutBack();
	BecomePassable();
}

// Turns the piece's own colliders into triggers, which only notice things in the way when it is put down. Its children's colliders stay solid.
Routine BusinessFurniture::BecomePassable() {
	Await(Frames(3));
	if (!isObjectInteracting)
		for (const Ref<Collider>& collider : Object()->FindAll<Collider>())
			collider->isTrigger = true;
}

// ---- selling and restoring

void BusinessFurniture::OnSellItem() {
	if (const std::string reason = WhyBusy(); !reason.empty()) {
		Say(reason);
		return;
	}
	Join(false);
	PlacableItem::OnSellItem();
}

void BusinessFurniture::OnAutoSellItem(float percent) {
	Join(false);
	PlacableItem::OnAutoSellItem(percent);
}

void BusinessFurniture::OnSpawnSavedItem(Vec3 defaultPosition) {
	PlacableItem::OnSpawnSavedItem(defaultPosition);
	if (!itemsSavingProps->isPlacedRight)
		return; // it lies loose, and its own colliders keep it from sinking into the ground
	BecomePassable();
	if (canPlaceDynamically)
		Join(true);
}
