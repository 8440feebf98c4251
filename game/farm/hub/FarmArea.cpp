/*
 * Reports the player's coming and going to the manager that belongs to the area, and gathers eggs
 * in pens. OnTriggerStay() picks an egg that the held crate can take and starts
 * CollectEggWithDelay() for it. The flag isCollectingEggs links the two and lets one egg through
 * at a time.
 */
#include "game/farm/hub/FarmArea.h"

#include "engine/core/Register.h"
#include "game/farm/eggs/Egg.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/hub/StoreRoomManager.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/pens/PensManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"

REGISTER(FarmArea)

static constexpr float secondsAnEgg = 0.55f;

void FarmArea::UpdateAround(bool isInside) {
	switch (relatedTo) {
	case ObjectRelavance::StorageRoom: IfThere(StoreRoomManager::instance)->UpdateAroundStorageTrigger(isInside); break;
	case ObjectRelavance::Pen: IfThere(PensManager::instance)->UpdateAroundPenTrigger(areaId, isInside); break;
	case ObjectRelavance::CustomerMarket: IfThere(FarmCustomerDataManager::instance)->UpdateAroundCustomerMarket(isInside); break;
	case ObjectRelavance::Counter: break;
	}
}

void FarmArea::OnTriggerStay(Ref<Collider> other) {
	TriggerArea::OnTriggerStay(other);
	if (triggerAreaType != AreaType::Pen || !isPlayerInside || isCollectingEggs)
		return;
	const Ref<EggCrate> crate = ItemPickandPlace::Held<EggCrate>();
	const Ref<Egg> egg = crate ? other->Find<Egg>() : none;
	if (egg && !egg->isSelfCollected && GameTutorialManager::instance->IsAreaTutorialComplete("Farm_SellEgg") && crate->IsAnyEggSlotAvailable() && crate->CanAcceptEgg()
		&& crate->IsEggCompatible(egg))
		CollectEggWithDelay(crate, egg);
}

Routine FarmArea::CollectEggWithDelay(Ref<EggCrate> crate, Ref<Egg> egg) {
	// Set before the egg is placed, so that trigger calls during the pause start no second
	// routine. If the crate refuses the egg, there is no pause and the next call can try again.
	isCollectingEggs = true;
	if (crate->TryPlaceEgg(egg))
		Await(Seconds(secondsAnEgg));
	isCollectingEggs = false;
}
