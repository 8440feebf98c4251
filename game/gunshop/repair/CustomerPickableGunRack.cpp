/*
 * Keeps repaired guns in numbered places and calls each owner to fetch his gun. Both ways in,
 * PlaceGun from the player's hand and SpawnSavedGun for a saved gun, go through Reserve, which
 * fills the place and updates the record, and then through CallOwner. OnGunPickedByCustomer ends
 * the path by emptying the place and removing the order. A place's index is the same in
 * rackItemPlacers and among the children of placersContainer.
 */
#include "game/gunshop/repair/CustomerPickableGunRack.h"

#include "engine/core/Register.h"
#include "engine/physics/Collider.h"
#include "game/gunshop/counters/GunShopCustomerManager.h"
#include "game/gunshop/repair/AssembleGun.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(CustomerPickableGunRack)

static constexpr float flightSeconds = 0.6f;

int CustomerPickableGunRack::Id() const {
	return itemsSavingProps->itemUniqueId;
}

// ---- places for guns

Ref<AssembleGun> CustomerPickableGunRack::GetGun(int place) const {
	return rackItemPlacers.at(std::size_t(place));
}

int CustomerPickableGunRack::GetEmptyPlacerPointIndex() const {
	const auto place = std::find(rackItemPlacers.begin(), rackItemPlacers.end(), none);
	return place == rackItemPlacers.end() ? -1 : int(place - rackItemPlacers.begin());
}

bool CustomerPickableGunRack::CanPlaceGun() const {
	return isJoined && !isObjectInteracting && GetEmptyPlacerPointIndex() >= 0;
}

// Needs an empty place: the index -1 would turn into a huge std::size_t, and at() would throw.
// PlaceGun is reached by a tap only after CanPlaceGun.
int CustomerPickableGunRack::Reserve(Ref<AssembleGun> gun) {
	const int place = GetEmptyPlacerPointIndex();
	rackItemPlacers.at(std::size_t(place)) = gun;
	// A gun on the rack waits for its owner, so the player can't pick it up again.
	gun->isGunPickable = false;
	// This sets the area to None, so it has to come before the move to the shelf.
	gun->ResetGunPlaceArea();
	gun->orderSaveableData->MoveTo(GunPlaceArea::RepairedGunShelf);
	gun->orderSaveableData->customerPickableRackId = Id();
	return place;
}

void CustomerPickableGunRack::PlaceGun(Ref<AssembleGun> gun) {
	// The place is taken before the flight starts, so a second gun placed during those 0.6 seconds
	// gets another one. The owner is called only when the gun has arrived.
	const int place = Reserve(gun);
	gun->GlideTo(placersContainer->Child(place), flightSeconds, 0.1f).Then({this, [this, place] {
		SoundController::instance->OnPlayInteractionSound(placeItemSound);
		CallOwner(place);
	}});
	GunsManager::instance->OnGunReturned();
	GunShopManager::instance->UpdateGameProgressBar();
}

void CustomerPickableGunRack::SpawnSavedGun(Ref<AssembleGun> gun) {
	const int place = Reserve(gun);
	gun->LieAt(placersContainer->Child(place), placersContainer->Child(place));
	CallOwner(place);
}

void CustomerPickableGunRack::CallOwner(int place) {
	IfThere(GetGun(place)->Find<Collider>())->Disable();
	GunShopCustomerManager::instance->SpawnRepairedGunCustomer(this, place, GetGun(place)->orderSaveableData->customerId);
}

void CustomerPickableGunRack::OnGunPickedByCustomer(int place) {
	// The place is emptied before the gun is destroyed, and a second call for the same place finds
	// none and does nothing.
	if (const Ref<AssembleGun> gun = std::exchange(rackItemPlacers.at(std::size_t(place)), none)) {
		GunsManager::instance->RemoveCustomerOrder(gun->orderSaveableData);
		Destroy(gun->Object());
	}
}

// ---- hints and taps

void CustomerPickableGunRack::OnHoverItems() {
	const Ref<ItemPickandPlace> held = Held();
	const Ref<AssembleGun> gun = Held<AssembleGun>();
	// The order of the cases matters: anything held that isn't a finished gun is turned away
	// before the rack's own state counts. A finished gun over a rack that hasn't joined gets only
	// the rack's name.
	if (GameController::instance->AreHandsFree())
		OfferTap(Object(), "Tap to Reposition Rack");
	else if (held && !(gun && gun->isGunPrepared))
		Warn("Only Repaired Guns Can Be Place Here");
	else if (gun && isJoined && GetEmptyPlacerPointIndex() < 0)
		Warn("This Rack Is Full");
	else if (gun && isJoined)
		OfferTap(Object(), "Tap to Place Gun In Rack");
	else
		Hint(itemName, HoverInstructionType::Unknown);
}

void CustomerPickableGunRack::OnInteract() {
	const Ref<AssembleGun> gun = Held<AssembleGun>();
	if (GameController::instance->AreHandsFree())
		TakeUp();
	else if (gun && gun->isGunPrepared && CanPlaceGun())
		PlaceGun(gun);
}

// ---- setting up

void CustomerPickableGunRack::OnJoin() {
	// Gives each child one entry. Before this the list is empty, GetEmptyPlacerPointIndex returns
	// -1 and no gun can be placed. Guns already in the list keep their places.
	rackItemPlacers.resize(std::size_t(placersContainer->ChildCount()));
	GunsManager::instance->OnPickUpRackPlaced(this);
}

void CustomerPickableGunRack::OnSetDown() {
	GunsManager::instance->CheckFurnitureLesson();
}
