/*
 * Gives a restocker its work: pairing goods with a store rack that can take them, then carrying
 * them there. LookForWork tries packs first and boxes second; TakeGoods reserves both the goods
 * and the rack before the job begins, so that no other worker picks them. Job fetches the goods,
 * opens a box into a pack on the way, and waits at the rack until the pack has been emptied.
 */
#include "game/logistics/storage/StoreRestocker.h"

#include "engine/core/Register.h"
#include "game/catalogue/ItemKey.h"
#include "game/logistics/barn/StoreItemDeliveryRack.h"
#include "game/logistics/barn/StoreRack.h"
#include "game/logistics/boxes/Box.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/logistics/storage/StoreRestockerManager.h"

REGISTER(StoreRestocker)

static constexpr float reach = 1.6f; // metres; far enough for boxes that stand in a rack
static constexpr float rackDistance = 0.4f;
enum { filling = 5 }; // the number of the restocker's animation

// Tells the manager, which may then offer to hire a restocker again.
void StoreRestocker::UnRegisterWithWorkManager() { IfThere(StoreRestockerManager::instance)->CheckForStoreRestockerExpiredPanel(); }

// ---- looks for goods, and a rack with room for them

void StoreRestocker::LookForWork() {
	for (const Ref<StoreItemDeliveryRack>& pack : StoreItemDeliveryRack::Awake())
		if (TakeGoods(pack->Object()))
			return;
	for (const Ref<SceneObject>& box : BoxManager::instance->spawnedBoxes)
		if (TakeGoods(box))
			return;
}

bool StoreRestocker::TakeGoods(Ref<SceneObject> thing) {
	// Missing, inactive or unreachable goods give no handler and are refused like goods that are
	// already occupied.
	const Ref<IStockerOccupyHandler> handler = thing && thing->IsActiveInScene() && !IsOutOfReach(thing) ? thing->Find<IStockerOccupyHandler>() : none;
	if (!handler || !handler->CanStockerOccupyObject())
		return false;
	const ItemKey kind = {handler->GetObjectCategory(), handler->GetObjectSubCategory(), handler->GetObjectItemID()};
	for (const Ref<StoreRack>& one : StoreRack::Awake()) {
		// The rack must have room for the whole load: 12 objects are not taken to a rack with 10
		// places, even if they would partly fit.
		if (IsOutOfReach(one->rackCustomerPoint) || !one->CanStockerOccupyRack() || !one->CanStockerPlaceItem(kind.category, kind.subCategory) ||
			one->PlacesFor(kind) < handler->GetObjectsCount())
			continue;
		goods = thing;
		rack = one;
		rack->OnStockerOccupyRack();
		// Each reservation is stored together with the call that undoes it, so add both whenever
		// something new is occupied.
		reserved.Add({rack, &StoreRack::OnStockerFreeRack});
		Reserve(goods);
		BeginJob();
		return true;
	}
	return false;
}

void StoreRestocker::Reserve(Ref<SceneObject> thing) {
	const Ref<IStockerOccupyHandler> handler = thing->Find<IStockerOccupyHandler>();
	handler->OnStockerOccupyObject();
	reserved.Add({thing->Find<ItemPickandPlace>(), [handler] { handler->OnStockerFreeObject(); }});
}

// ---- carries the goods to the rack and empties them onto its shelves

Routine StoreRestocker::Job() {
	Await(Take(goods, goods, reach));
	if (const Ref<Box> box = carried ? carried->Find<Box>() : none) {
		// The opened box is replaced by another object, which needs its own reservation and must
		// be put into the restocker's hands.
		goods = box->OnRestockerOpenBox();
		Reserve(goods);
		Hold(goods);
	}
	Await(Bring(rack->rackCustomerPoint, rackDistance));
	// The rack may have been picked up, or the goods lost, during the walk; then the job ends here
	// without placing anything.
	const Ref<StoreItemDeliveryRack> pack = carried && rack->IsStanding() ? carried->Find<StoreItemDeliveryRack>() : none;
	if (!pack)
		co_return;
	Animate(filling);
	pack->OnStartPlacingObject(rack->Object(), -1);
	// The pack may disappear once it is empty, so a missing pack also ends the wait.
	Await(Until([pack] { return !pack || !pack->isPlacingProducts; }));
}
