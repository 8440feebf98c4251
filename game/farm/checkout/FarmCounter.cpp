/*
 * Connects a checkout counter of the market with the customer records and the lessons. Sales by a
 * cashier and by the player arrive at the same handler, OnServed(), but just the player's own
 * sales count for the lesson and for the number of customers served at the counter.
 */
#include "game/farm/checkout/FarmCounter.h"

#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"
#include "game/business/customers/CounterQueue.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"

REGISTER(FarmCounter)

void FarmCounter::OnFirstFrame() {
	onCustomerServed.Subscribe({this, &FarmCounter::OnServed});
	counterCamScript->onPlayerServes.Subscribe({this, [] { FarmCustomerDataManager::instance->UpdateGameProgressBar(true); }});
}

// Lets the player leave at any time while no customer is there, also during the lesson.
bool FarmCounter::CanPlayerLeave() {
	return !customer || ShopCounter::CanPlayerLeave();
}

bool FarmCounter::ShowsTheWay() const {
	const bool isFirst = FarmCustomerDataManager::instance->customersRelatedSaveData->customerServedCountAtCounter == 0;
	return isFirst && !GameTutorialManager::instance->IsAreaTutorialComplete(lessonArea);
}

void FarmCounter::OnServed(bool byCashier) {
	if (byCashier)
		return;
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	// Asked before the sale is reported below, because the answer depends on the stored count of
	// served customers still being 0.
	if (ShowsTheWay())
		tutorial->animHandObj->Deactivate();
	FarmCustomerDataManager::instance->OnCustomerServeAtCounter();
	tutorial->OnActionBtnPressed("Customer_Served");
}
