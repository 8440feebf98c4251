/*
 * Restores the market's checkout counters from the save record and keeps that record up to date.
 * InitializeFarmCounterManager() gives the counters their numbers and listens to their unlock
 * signs; a change of a sign is written back by OnCounterChanged(). Both paths end in
 * UpdateFarmCountersLockState(), which opens the market when a counter is unlocked.
 */
#include "game/farm/checkout/FarmCounterManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"
#include "game/farm/checkout/FarmCounter.h"
#include "game/farm/market/FarmCustomerDataManager.h"
#include "game/farm/market/FarmCustomerManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/ui/Hud.h"

REGISTER(FarmCounterManager)

Routine FarmCounterManager::InitializeFarmCounterManager() {
	for (int i = 0; i < int(countersData.size()); i++) {
		const Ref<FarmCounter> counter = countersData[std::size_t(i)];
		const Shared<FarmCounterSaveData> record = GetOrCreateCounterSaveData(i);
		counter->counterId = i;
		// Restores the sign before subscribing, so that loading is not taken for a purchase and
		// written back. The handler keeps its own copy of i, and thus reports the right counter.
		counter->sign->Restore(record->isUnlocked, record->rvWatchedToUnlock);
		counter->sign->onChange.Subscribe({this, [this, i] { OnCounterChanged(i); }});
	}
	UpdateFarmCountersLockState();
	Await(NextFrame());
}

// Searches by the stored number, not by the position in the list, so the records may stand in
// another order than the counters. A counter without a record gets a new one, which is added to
// the save data at once.
Shared<FarmCounterSaveData> FarmCounterManager::GetOrCreateCounterSaveData(int id) const {
	auto& records = FarmCustomerDataManager::instance->customersRelatedSaveData->unlockCountersData;
	for (const Shared<FarmCounterSaveData>& record : records)
		if (record->counterIndex == id)
			return record;
	records.push_back(New<FarmCounterSaveData>());
	records.back()->counterIndex = id;
	return records.back();
}

void FarmCounterManager::OnCounterChanged(int id) {
	const Ref<UnlockSign> sign = countersData.at(std::size_t(id))->sign;
	const Shared<FarmCounterSaveData> record = GetOrCreateCounterSaveData(id);
	record->isUnlocked = sign->isUnlocked;
	record->rvWatchedToUnlock = sign->adsWatched;
	UpdateFarmCountersLockState();
	FarmCustomerDataManager::instance->UpdateGameProgressBar(true);
}

// Opens the market for customers as soon as the player has bought a counter.
void FarmCounterManager::UpdateFarmCountersLockState() {
	// Does nothing once customers are coming, so it can be called after every change or level
	// update.
	for (const Ref<FarmCounter>& counter : countersData)
		if (counter->IsUnlocked() && !FarmCustomerManager::instance->startSpawning)
			FarmCustomerManager::instance->Open(true);
}

Ref<FarmCounter> FarmCounterManager::GetCounter(int id) const {
	return At(countersData, id);
}

bool FarmCounterManager::IsCounterUnlocked(int id) const {
	const Ref<FarmCounter> counter = GetCounter(id);
	return counter && counter->IsUnlocked();
}

// The number is ignored: the lesson about placing an egg in the coop decides for all counters
// alike.
bool FarmCounterManager::IsCashierPurchaseBeforeTutorialComplete(int) const {
	const bool isTaught = GameTutorialManager::instance->IsAreaTutorialComplete("Farm_PlaceEggInCoop");
	if (!isTaught)
		Say("Follow tutorial instructions first.");
	return isTaught;
}

// ---- cashiers

void FarmCounterManager::AddCashierToCounter(int id, Ref<SceneObject> cashier) {
	// A number without a counter is passed over silently, here and when the cashier is removed.
	IfThere(GetCounter(id))->cashier = cashier;
}

void FarmCounterManager::RemoveCashierFromCounter(int id) {
	IfThere(GetCounter(id))->cashier = none;
}
