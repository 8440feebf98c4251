/*
 * Runs a market rack as a whole: moving it, choosing a shelf for an item, and stocking by workers.
 * The player's tap and the worker's delivery both search the shelves with FindShelfFor, but the
 * player's item goes through the shelf's own checks, while a worker's is placed directly. A worker
 * is therefore expected to find a rack with FindAvailableRack or ask CanPlaceItemByEmployee before
 * calling PlaceItemByEmployee.
 */
#include "game/farm/market/CustomerRack.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/catalogue/ItemTypes.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/CustomerRackShelf.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/market/ICustomerRackItem.h"
#include "game/player/items/ItemsSavingManager.h"
#include "game/shell/app/GameController.h"
#include "game/staff/Employee.h"

REGISTER(CustomerRack)

// ---- moving the empty rack

void CustomerRack::OnPickItem() {
	// With goods on the shelves the call does nothing, so a filled rack stays where it is.
	if (placedItemsCount == 0)
		GoodsRack::OnPickItem();
}

void CustomerRack::OnJoin() {
	FarmManager::instance->Enrol(FarmContainerType::CustomerRack, *this);
	// Refreshed after enrolling, and in OnLeave after removal, so that the market's progress line
	// counts the racks as they now are.
	FarmCustomerDataManager::instance->UpdateGameProgressBar(true);
}

void CustomerRack::OnLeave() {
	FarmManager::instance->RemoveContainer(FarmContainerType::CustomerRack, RackId());
	FarmCustomerDataManager::instance->UpdateGameProgressBar(true);
}

// Gives XP wherever the rack stands, since customers also find it outside the market.
void CustomerRack::OnSetDown() {
	RewardXps(0);
}

void CustomerRack::OnSpawnInitialRack(Ref<SceneObject> point) {
	// The saved properties are filled in first, since the rack is then put up in the same way as
	// one from a saved game.
	itemsSavingProps->isPlacedRight = true;
	itemsSavingProps->itemPosition = point->Position();
	itemsSavingProps->itemRotation = point->Rotation();
	OnSpawnSavedItem(point->Position());
}

void CustomerRack::OnResetItemToDelivery() {
	ThrowPickedObjects();
	// A rack with a right place needs no spawn point; one that was never set down properly has no
	// place to return to.
	if (!itemsSavingProps->isPlacedRight)
		ItemsSavingManager::instance->DropSomewhere(Object());
}

// ---- accepted items

bool CustomerRack::CanRackAcceptItemType(CustomerItemType type) {
	return customerAcceptItemTypes.empty() || Contains(customerAcceptItemTypes, type);
}

Ref<CustomerRackShelf> CustomerRack::FindShelfFor(Ref<SceneObject> item) const {
	// Shelves are tried in order, so a matching shelf with a lower index fills before a later one.
	// An empty shelf matches anything, and may be chosen before a later shelf that already holds
	// the same goods.
	for (int i = 0; i < int(shelves.size()); i++)
		if (const Ref<CustomerRackShelf> shelf = CustomerShelf(i); shelf->GetAvailableSlotCount() > 0 && shelf->DoesItemMatchShelf(item))
			return shelf;
	return none;
}

// Puts what the player carries on the first shelf that takes it, or tells why none does.
void CustomerRack::OnInteract() {
	const Ref<SceneObject> held = GameController::instance->currentPicketItem;
	const Ref<CustomerRackShelf> shelf = held && held->Find<ICustomerRackItem>() ? FindShelfFor(held) : none;
	// If no shelf fits, shelf 0 gets the tap, and its refusal tells the player why. A shelf passes
	// a tap back to the rack just when the hand is empty, so the two don't call each other
	// endlessly.
	if (held)
		(shelf ? shelf : CustomerShelf(0))->OnInteract();
	else
		GoodsRack::OnInteract();
}

Ref<CustomerRack> CustomerRack::FindAvailableRack(const Employee& worker, Ref<SceneObject> item, bool mustBeFree) {
	for (const Ref<SceneObject>& object : FarmManager::instance->GetContainersOfType(FarmContainerType::CustomerRack)) {
		const Ref<CustomerRack> rack = object ? object->Find<CustomerRack>() : none;
		// The reservation and reach tests count only with mustBeFree; the item must fit the rack
		// in either case.
		const bool isFree = rack && rack->CanStockerOccupyRack() && !worker.IsOutOfReach(object);
		if (rack && (isFree || !mustBeFree) && rack->CanPlaceItemByEmployee(item))
			return rack;
	}
	return none;
}

bool CustomerRack::CanPlaceItemByEmployee(Ref<SceneObject> item) {
	const Ref<ICustomerRackItem> goods = item ? item->Find<ICustomerRackItem>() : none;
	// Cheap tests of the kind come before the search for a shelf, and a missing item or one that
	// isn't market goods ends the chain at once.
	return goods && CanRackAcceptItemType(goods->GetCustomerItemType()) && CanAcceptItemFromEmployee(item).empty() && FindShelfFor(item);
}

bool CustomerRack::PlaceItemByEmployee(Ref<SceneObject> item) {
	// The reservation ends even when nothing can be placed, or the rack would stay blocked for the
	// player and other workers.
	isStockerOccupyRack = false;
	const Ref<CustomerRackShelf> shelf = item && item->Find<ICustomerRackItem>() ? FindShelfFor(item) : none;
	// Zero seconds puts the item there without a glide. If no shelf fits, the call is skipped and
	// false is returned, so the worker still has the item to deal with.
	IfThere(shelf)->PlaceItem(item, 0);
	return bool(shelf);
}

// ---- the goods in the rack

Ref<CustomerRackShelf> CustomerRack::CustomerShelf(int index) const {
	return Shelf(index).As<CustomerRackShelf>();
}

void CustomerRack::ClearItemFromShelf(int shelf, int place) {
	IfThere(CustomerShelf(shelf))->ClearPlacerAtIndex(place);
}
