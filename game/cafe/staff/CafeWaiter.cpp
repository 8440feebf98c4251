/*
 * Brings one tray per job from a burger machine to the counter. LookForWork chooses a tray and a
 * free place, reserves both and starts Job, which carries the tray over. Job and OnJobEnd put it
 * down only if HandOver returns true.
 */
#include "game/cafe/staff/CafeWaiter.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/machines/BurgerMachine.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/cafe/service/CafeDeliveryCounter.h"
#include "game/cafe/service/CafeTray.h"

#include <algorithm>

REGISTER(CafeWaiter)

void CafeWaiter::LookForWork() {
	const Ref<CafeDeliveryCounter> counter = CafeManager::instance->cafeDeliveryCounter;
	currentRecipeTrayRef = CafeCustomerManager::instance->FindTrayToServe(this);
	// With two free places, a tray that nobody waits for may fill one; with a single one left,
	// only trays for guests are carried.
	if (!currentRecipeTrayRef && counter->CountFree() > 1) // one place is kept for orders
		currentRecipeTrayRef = FindTrayInTheWay();
	currentDelieveryCounterIndex = counter->EmptyDeliveryCounterIndex();
	if (!currentRecipeTrayRef || currentDelieveryCounterIndex < 0 || !reserved.Take(currentRecipeTrayRef))
		return;
	counter->Reserve(currentDelieveryCounterIndex, reserved.owner);
	// The counter knows the reservation by the waiter's number, so its release is added as a
	// function. ReleaseAll then frees the tray and the place together.
	reserved.Add({counter, [counter, owner = reserved.owner] { counter->ReleaseReservation(owner); }});
	BeginJob();
}

// Returns a tray from a machine without a free place, which can't build another burger.
Ref<CafeTray> CafeWaiter::FindTrayInTheWay() const {
	const auto canBeTaken = [this](const Ref<CafeTray>& tray) { return tray->IsFree() && !IsOutOfReach(tray->Object()); };
	for (const Ref<BurgerMachine>& machine : CafeManager::instance->Furniture<BurgerMachine>())
		if (const std::vector<Ref<CafeTray>> trays = machine->Trays(); !machine->FreePlaceForTray() && std::ranges::all_of(trays, canBeTaken))
			return trays.front();
	return none;
}

Routine CafeWaiter::Job() {
	const Ref<CafeDeliveryCounter> counter = CafeManager::instance->cafeDeliveryCounter;
	const Ref<SceneObject> tray = currentRecipeTrayRef->Object();
	// The machine is looked up before Take moves the tray out from under it.
	Await(Take(tray, tray->FindAbove<BurgerMachine>()->machineProductPickPoint));
	Await(Bring(counter->delieveryCounterIndexData.at(std::size_t(currentDelieveryCounterIndex)).dropPoint));
	// No Await follows before PlaceTray, so the place isn't left open during a wait.
	reserved.ReleaseAll();
	if (HandOver())
		counter->PlaceTray(currentRecipeTrayRef, currentDelieveryCounterIndex);
}

// Puts a tray that the waiter still carries onto the counter.
void CafeWaiter::OnJobEnd() {
	reserved.ReleaseAll();
	if (HandOver())
		CafeManager::instance->cafeDeliveryCounter->PutBack(currentRecipeTrayRef, currentDelieveryCounterIndex);
	Carrier::OnJobEnd();
}
