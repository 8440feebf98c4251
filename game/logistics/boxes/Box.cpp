/*
 * Takes a packed item from its delivery to its opening: the box can be carried, sold, thrown,
 * stood on the ground, a trolley or a storage rack, and opened by the player or a restocker.
 * RefrenceBoxItemData has to come first, as the other methods read itemData without a check. A box
 * on a storage rack has the rack's number in itemUniqueId and is out of the general saving list;
 * elsewhere the number is -1. OnPlaceInRack and TakeFromStorageRack switch between these two
 * states, and must keep number and list in step.
 */
#include "game/logistics/boxes/Box.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/logistics/storage/StorageRoomManager.h"
#include "game/logistics/trucks/DeliveryTruck.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/items/TriggerArea.h"
#include "game/player/tools/HeldTool.h"
#include "game/player/world/PlayerVechicle.h"
#include "game/progression/tutorial/ItemLessons.h"
#include "game/shell/SceneMarks.h"
#include "game/shell/SoundController.h"
#include "game/ui/UIController.h"

REGISTER(Box)

void Box::RefrenceBoxItemData(Ref<ItemDatabase> item) {
	itemData = item;
	BecomeItem(*item);
	Object()->name = itemName + " Box";
	for (const Ref<Image>& label : boxItemImages)
		label->Show(item->itemSprite);
	if (canPlaceDynamically) {
		SetDefaultValues();
		EnableChildBoxes(true);
	}
	BoxManager::instance->OnAddBox(Object());
}

// ---- hints

// Returns the trolley under this box if the thing in the player's hands may ride there, too; else none. A tap on the box then loads that thing.
Ref<PlayerVechicle> Box::TrolleyForAnother() const {
	const Ref<ItemPickandPlace> held = Held();
	const Ref<PlayerVechicle> trolley = held ? Object()->FindAbove<PlayerVechicle>() : none;
	return trolley && trolley->Takes(*held) ? trolley : none;
}

void Box::OnHoverItems() {
	const Ref<GameController> game = GameController::instance;
	// The sell tool is asked about first, so with it in hand the player sees a price and not the
	// offer to pick up the box.
	if (IsToolHeld(sellTool)) {
		OfferPrice(itemSellPrice);
		OfferTap(Object(), "Tap to Sell Box!");
	} else if (game->HoldsNothing()) {
		OfferTap(Object(), Format("Tap to Pick {0} Box", itemName));
	} else if (const Ref<PlayerVechicle> trolley = TrolleyForAnother()) {
		trolley->OnHoverItems();
	} else {
		if (!game->currentPicketItem) // with full hands the player can't do anything with it
			OfferAction();
		OfferOutline(Object());
	}
}

// ---- taps

void Box::OnInteract() {
	const Ref<GameController> game = GameController::instance;
	// Bars only the tool branch. With free hands, a box that awaits pickup can be taken, but with
	// the sell tool it can't be sold and the tap leads to the message about the delivery. A box in
	// transit can be neither taken nor sold.
	const bool isWithTruck = boxCurrentStatus == BoxDeliveryStatus::InTransit || boxCurrentStatus == BoxDeliveryStatus::AwaitingPickup;
	if (const Ref<PlayerVechicle> trolley = TrolleyForAnother())
		trolley->OnInteract();
	else if (!ItemLessons::MayUnpack(itemData->Key()))
		Say(followTutorial);
	else if (game->AreHandsFree() && !isStockerOccupyBox && boxCurrentStatus != BoxDeliveryStatus::InTransit)
		PickUp();
	else if (isStockerOccupyBox)
		Say("Stocker Is Picking This Box");
	else if (game->currentPickedTool && !isWithTruck)
		IsToolHeld(sellTool) ? Sell() : Say("Already Picked A Tool");
	else if (boxCurrentStatus == BoxDeliveryStatus::AwaitingPickup)
		Say("Box Delivery Process Not Completed Yet");
	else if (boxCurrentStatus == BoxDeliveryStatus::InTransit)
		Say("Box Is In Transit");
	else
		Say("Item Already Picked");
}

void Box::PickUp() {
	// FindAbove searches the parents, so truck and trolley must be told before anything takes the
	// box out from under them.
	IfThere(Object()->FindAbove<DeliveryTruck>())->OnTake(this);
	IfThere(Object()->FindAbove<PlayerVechicle>())->OnTake(Object());
	if (canPlaceDynamically)
		OnStartItemPlacement();
	else
		SetObjectToCam();
	isBoxInRoom = false;
	// Stays false while the box is carried; OnPlaceItemDynamically and OnPlaceInRack set it again.
	itemsSavingProps->isPlacedRight = false;
	TakeFromStorageRack();

	ItemLessons::OnBoxPicked(itemData->Key());
	UIController::instance->boxOpenBtn->Activate();
	GameController::instance->currentPicketItem = Object();
}

void Box::Sell() {
	IfThere(Object()->FindAbove<PlayerVechicle>())->OnTake(Object());
	// Not TakeFromStorageRack, which would also put the box back into the saving list, although it
	// is about to be sold.
	if (itemsSavingProps->itemUniqueId >= 0)
		LeaveStorageRack();
	BoxManager::instance->OnRemoveBox(Object());
	OnSellItem();
}

// Frees the box's place on the storage rack. Otherwise the box would stand there again after a restart.
void Box::LeaveStorageRack() {
	// The storage room needs the old number and shelf to find the place, so both are cleared only
	// after the call.
	IfThere(StorageRoomManager::instance)->RemoveRackPlacedItem(itemsSavingProps->itemUniqueId, storageRackShelfIndex, Object());
	itemsSavingProps->itemUniqueId = storageRackShelfIndex = -1;
}

void Box::TakeFromStorageRack() {
	if (itemsSavingProps->itemUniqueId < 0)
		return;
	// The order matters: the number is cleared first, so the record that enters the list no longer
	// names a rack. The box has to enter it because OnPlaceInRack took it out.
	LeaveStorageRack();
	AddItemToSavingList();
}

// ---- opening

Ref<ItemPickandPlace> Box::TakeOutItem() {
	const Ref<SceneObject> object = Spawn(itemData->itemPrefab, Object()->Position());
	object->Activate();
	const Ref<ItemPickandPlace> item = object->Find<ItemPickandPlace>();
	item->BecomeItem(*itemData);
	// The item gets a record of its own, apart from that of the box, and has it before it joins
	// the saving list. What becomes of the box is left to the caller.
	item->UpdateItemSavingData(NewItemRecord(*itemData, false));
	item->AddItemToSavingList();
	return item;
}

void Box::SpawnFurnitureItems() {
	// The hands are emptied before the item comes out, because OnNewSpawnItem may put the item
	// into them. Clearing them later would lose it; StoreItemDeliveryRack::OnNewSpawnItem, for
	// one, compares itself with currentPicketItem.
	GameController::instance->currentPicketItem = none;
	UIController::instance->boxOpenBtn->Deactivate();
	if (isObjectInteracting)
		OnEndPlacement();
	IfThere(TakeOutItem()->Find<IRuntimeSpawn>())->OnNewSpawnItem();
	IfThere(SoundController::instance)->PlayInGameSound({"box_open"});
	ItemLessons::OnBoxOpened(itemData->Key());
	Object()->Deactivate(); // or it would be drawn once more, around the item
	Destroy(Object());
}

Ref<SceneObject> Box::OnRestockerOpenBox() {
	// Done while the box still exists, so that neither the save nor BoxManager keeps a box whose
	// contents are already out.
	RemoveItemFromSavingList();
	BoxManager::instance->OnRemoveBox(Object());
	const Ref<ItemPickandPlace> item = TakeOutItem();
	// Lets the item know that it belongs to a restocker. A pack then refuses the player's taps
	// from its first moment.
	item->OnStockerSpawnItem();
	ItemLessons::OnBoxOpenedByRestocker(itemData->Key());
	boxDestroyed = true;
	Destroy(Object());
	return item->Object();
}

// ---- putting down, throwing and restoring

static bool IsBeyondReach(const std::vector<PlacementRayHitData>& hits) {
	constexpr float armsReach = 4;
	// Only the first hit counts: at a distance of 3.9 it is within reach, at 4.1 it isn't. No hits
	// give false, so the caller has to test for an empty list itself.
	return !hits.empty() && Distance(PlayerInteraction::instance->Object()->Position(), hits[0].hitPoint) > armsReach;
}

// Returns where the box would stand: on the ground within the player's reach, or on the trolley if the player looks at any part of it.
std::vector<PlacementRayHitData> Box::FindPlace() const {
	const std::vector<PlacementRayHitData> hits = PlayerInteraction::instance->GetItemPlacementColliders();
	if (hits.empty() || IsBeyondReach(hits))
		return {};
	const Ref<SceneObject> below = hits[0].hitCollider->Object();
	// The trolley is tried before the ground, and without the tests for tags and walls that the
	// ground needs.
	if (const Ref<PlayerVechicle> trolley = below->FindAbove<PlayerVechicle>(); trolley && trolley->Takes(*this)) {
		const std::optional<Vec3> room = trolley->FindRoomFor(*this);
		// A trolley that takes such boxes but has no room left gives no place at all; the search
		// doesn't go on to the ground.
		return room ? std::vector<PlacementRayHitData>{{*room, trolley->Find<Collider>()}} : std::vector<PlacementRayHitData>();
	}
	return Contains(placableTags, below->tag) && !IsWallAhead() ? ItemPickandPlace::FindPlace() : std::vector<PlacementRayHitData>();
}

// Shows the box where it would stand. Without such a place, it stays in the player's hands.
void Box::RepositionObject(const std::vector<PlacementRayHitData>& hits) {
	UIController::instance->EnableDynamicPlacingBtns(!hits.empty());
	hits.empty() ? StayInHands() : ItemPickandPlace::RepositionObject(hits);
}

// Fastens the box to the trolley on which it stands, so that it rides along.
void Box::JoinTrolley() {
	// Searches within 0.1 of the box's own position, so the box must already stand in its final
	// place when this is called. Away from a trolley, nothing happens.
	for (const Ref<Collider>& found : FindColliders(Object()->Position(), 0.1f, LayerBit(areaLayer)))
		if (const Ref<TriggerArea> area = found->Find<TriggerArea>(); area && area->triggerAreaType == AreaType::Trolley) {
			Object()->PutUnder(area->Object());
			// A body that physics still moved would slide or fall off instead of following its new
			// parent.
			IfThere(Find<RigidBody>())->isKinematic = true;
		}
}

void Box::OnPlaceItemDynamically() {
	if (isObjectInteracting && canPlaceObject)
		Settle();
	ItemPickandPlace::OnPlaceItemDynamically(); // tells the player if the box can't stand there
	// If the box can't stand there, it stays in the player's hands. The steps below must then be
	// skipped, or a carried box would be marked as placed.
	if (!isObjectInteracting || !canPlaceObject)
		return;
	JoinTrolley();
	UIController::instance->boxOpenBtn->Deactivate();
	itemsSavingProps->isPlacedRight = true;
	OnEndPlacement();
}

void Box::ThrowPickedObjects() {
	if (!canPlaceDynamically) {
		ItemPickandPlace::ThrowPickedObjects();
		return;
	}
	TakeHandPose();
	StartThrowRoutine(true);
	OnEndPlacement();
	UIController::instance->boxOpenBtn->Deactivate();
}

void Box::OnPlaceInRack(int rackId, int shelfIndex, Ref<SceneObject> placer) {
	ResetDynamicItemColliders(true, true);
	Object()->layer = defaultLayer;
	GameController::instance->currentPicketItem = none;
	// Position, rotation and scale all come from the placer, and must be set before
	// UpdateItemSavingPosAndRotation writes the pose to the record.
	Object()->SetPosition(placer->Position());
	Object()->SetRotation(placer->Rotation());
	Object()->SetLocalScale(placer->LocalScale());
	storageRackShelfIndex = shelfIndex;
	UpdateItemSavingPosAndRotation();
	// From here on, a number of 0 or more tells Sell and TakeFromStorageRack that there is a place
	// on a rack to free.
	itemsSavingProps->itemUniqueId = rackId;
	JoinTrolley();
	UIController::instance->boxOpenBtn->Deactivate();
	itemsSavingProps->isPlacedRight = true;
	// The storage rack answers for the box now. If it stayed in the general list too, it could be
	// restored twice.
	RemoveItemFromSavingList();
	OnEndPlacement();
}

void Box::OnSpawnSavedItem(Vec3 defaultPosition) {
	if (!canPlaceDynamically)
		return;
	Object()->SetPosition(defaultPosition);
	// Either flag is enough to trust the saved pose; with neither, the box stays at the default
	// position.
	if (itemsSavingProps->isPlacedRight || itemsSavingProps->positionSaved) {
		Object()->SetPosition(itemsSavingProps->itemPosition);
		// Only the turn about the vertical axis is kept: saved angles of (90, 30, 0) become (0,
		// 30, 0).
		Object()->SetRotation(Quat::FromAngles({0, itemsSavingProps->itemRotation.ToAngles().y, 0})); // upright, as boxes of older games may lie on their side
	}
	JoinTrolley();
}

void Box::SaveDeliveredBox() {
	// Must come before UpdateItemSavingData, while the box still has the old record; otherwise the
	// list would keep that one beside the new one.
	RemoveItemFromSavingList(); // the record with which it was ordered
	UpdateItemSavingData(NewItemRecord(*itemData, true));
	AddItemToSavingList();
	UpdateSellPrice(itemData->buyPrice);
}

void Box::ResetObject() {
	ItemPickandPlace::ResetObject();
	// Without this, a box that is used again would still count as claimed, and refuse the player
	// and the restockers.
	isStockerOccupyBox = boxDestroyed = false;
}

// ---- landing on the trolley

void Box::OnEveryFrame() {
	ItemPickandPlace::OnEveryFrame();
	// Waits until the body has come to rest, so that a thrown box isn't fastened in mid-air or
	// while it still slides over the trolley.
	if (const Ref<RigidBody> body = LastArea(AreaType::Trolley) ? LooseBody() : none; body && body->IsAsleep())
		JoinTrolley();
}

// ---- restockers

void Box::OnStockerOccupyObject() {
	isStockerOccupyBox = true;
	if (const Ref<PlayerVechicle> vehicle = Object()->FindAbove<PlayerVechicle>(); vehicle && vehicle->vechicleType == VehicleType::Trolly) {
		// The trolley is told while the box is still below it, as PutUnder(none) cuts that link
		// further down. The box then leaves the load by way of the throw point.
		vehicle->OnTake(Object());
		Object()->SetPosition(vehicle->itemsThrowPoint->Position());
	}
	TakeFromStorageRack();
	Object()->PutUnder(none);
	ResetDynamicItemColliders(false, true); // solid again: in the rack it was passable
}

void Box::OnStockerFreeObject() {
	isStockerOccupyBox = false;
	Object()->PutUnder(none);
	// Lets physics take over, so that the box drops from where the restocker let go of it instead
	// of hanging in the air.
	IfThere(Find<RigidBody>())->isKinematic = false;
}

bool Box::CanStockerOccupyObject() {
	// Restockers take only boxes without a delivery or with a finished one. A box that awaits
	// pickup is refused here, though the player may take it.
	return !isStockerOccupyBox && !isBoxInRoom && !IsOnTheMove() && (boxCurrentStatus == BoxDeliveryStatus::None || boxCurrentStatus == BoxDeliveryStatus::Delivered);
}

// The quantity comes from the catalogue, since the goods aren't spawned until the box is opened.
// An opened pack counts the pieces that are really left in it.
int Box::GetObjectsCount() { return itemData->itemquantity; }
CategoryName Box::GetObjectCategory() { return itemData->mainCatID; }
int Box::GetObjectSubCategory() { return itemData->subCatId; }
int Box::GetObjectItemID() { return itemData->itemID; }
