#include "game/cafe/staff/CafeWaiter.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/machines/BurgerMachine.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/cafe/service/CafeDeliveryCounter.h"
#include "game/cafe/service/CafeTray.h"

REGISTER(CafeWaiter)

void CafeWaiter::LookForWork() {
	const Ref<CafeDeliveryCounter> counter = CafeManager::instance->cafeDeliveryCounter;
	currentRecipeTrayRef = CafeCustomerManager::instance->FindTrayToServe();
	currentDelieveryCounterIndex = counter->EmptyDeliveryCounterIndex();
	if (!currentRecipeTrayRef || currentDelieveryCounterIndex < 0 || !reserved.Take(currentRecipeTrayRef))
		return;
	counter->Reserve(currentDelieveryCounterIndex, reserved.owner);
	reserved.Add({counter, [counter, owner = reserved.owner] { counter->ReleaseReservation(owner); }});
	BeginJob();
}

Routine CafeWaiter::Job() {
	const Ref<CafeDeliveryCounter> counter = CafeManager::instance->cafeDeliveryCounter;
	const Ref<SceneObject> tray = currentRecipeTrayRef->Object();
	Await(Take(tray, tray->FindAbove<BurgerMachine>()->machineProductPickPoint));
	Await(Bring(counter->delieveryCounterIndexData.at(std::size_t(currentDelieveryCounterIndex)).dropPoint));
	reserved.ReleaseAll();
	if (HandOver())
		counter->PlaceTray(currentRecipeTrayRef, currentDelieveryCounterIndex);
}

// Also his last tray comes to the counter.
void CafeWaiter::OnJobEnd() {
	reserved.ReleaseAll();
	if (HandOver())
		CafeManager::instance->cafeDeliveryCounter->PutBack(currentRecipeTrayRef, currentDelieveryCounterIndex);
	Carrier::OnJobEnd();
}
