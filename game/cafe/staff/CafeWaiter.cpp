#include "game/cafe/staff/CafeWaiter.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/machines/BurgerMachine.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/cafe/service/CafeDeliveryCounter.h"
#include "game/cafe/service/CafeTray.h"

REGISTER(CafeWaiter)

static constexpr float putsDownAfter = 0.28f, putDownSeconds = 0.8f;

// His last tray still comes to the counter.
void CafeWaiter::OnDutyEnded() {
	if (const Ref<CafeTray> tray = trayPickupPoint->FindBelow<CafeTray>())
		CafeManager::instance->cafeDeliveryCounter->PutBack(tray, -1);
	KitchenWorker::OnDutyEnded();
}

void CafeWaiter::LookForWork() {
	const Ref<CafeDeliveryCounter> counter = CafeManager::instance->cafeDeliveryCounter;
	const Ref<CafeTray> tray = CafeCustomerManager::instance->FindTrayToServe();
	const int slot = counter->EmptyDeliveryCounterIndex();
	if (!tray || slot < 0 || !reserved.Take(tray))
		return;
	counter->Reserve(slot, reserved.owner);
	reserved.Add({counter, [counter, owner = reserved.owner] { counter->ReleaseReservation(owner); }});
	ChangeEmployeeState(Employeestate::Serving);
	Deliver(tray, slot);
}

Routine CafeWaiter::Deliver(Ref<CafeTray> tray, int slot) {
	const Ref<CafeDeliveryCounter> counter = CafeManager::instance->cafeDeliveryCounter;
	Await(WalkToPlace(tray->Object()->FindAbove<BurgerMachine>()->machineProductPickPoint, Walks));
	Await(PickUp(tray));
	Await(WalkToPlace(counter->delieveryCounterIndexData.at(std::size_t(slot)).dropPoint, WalksWithTray));
	Animate(PutsDown);
	Await(Seconds(putsDownAfter));
	reserved.ReleaseAll();
	counter->PlaceTray(tray, slot);
	Await(Seconds(putDownSeconds - putsDownAfter));
	EndWork();
}
