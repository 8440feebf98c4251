/*
 * Keeps the counters' signs and the saved list of owned counters in step. At the start each sign
 * is restored from the save; later, a sign that gets unlocked leads to OnSignChange, which adds
 * its counter to the save. A counter's id is its index in gunShopPosCounters, so reordering that
 * list would hand saved unlocks to other counters.
 */
#include "game/gunshop/counters/GunShopCounterManager.h"

#include "engine/core/Lists.h"
#include "engine/core/Register.h"
#include "game/business/UnlockSign.h"
#include "game/gunshop/counters/GunShopCounter.h"
#include "game/gunshop/repair/GunsManager.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/staff/EmployeeManager.h"

REGISTER(GunShopCounterManager)

Routine GunShopCounterManager::InitializationGunShopCounterManager() {
	for (int id = 0; id < int(gunShopPosCounters.size()); id++) {
		const Ref<GunShopCounter> counter = gunShopPosCounters[std::size_t(id)];
		// Restored before subscribing, so that whatever this does to the sign can't reach
		// OnSignChange through it.
		counter->sign->Restore(IsGunShopCounterUnlocked(id), 0);
		counter->sign->onChange.Subscribe({this, &GunShopCounterManager::OnSignChange});
	}
	Await(NextFrame());
}

// ---- buying

bool GunShopCounterManager::IsGunShopCounterUnlocked(int counterId) const {
	const std::vector<int>& unlocked = GunShopManager::instance->gunShopSaveableData->unlockedGunShopCounterIndexes;
	return Contains(unlocked, counterId);
}

void GunShopCounterManager::AddUnlockGunShopCounter(int counterId) {
	// Changes only the sign; the save follows in OnSignChange. An id outside the list throws.
	gunShopPosCounters.at(std::size_t(counterId))->sign->Unlock();
}

void GunShopCounterManager::OnSignChange() {
	for (int id = 0; id < int(gunShopPosCounters.size()); id++) {
		const Ref<GunShopCounter> counter = gunShopPosCounters[std::size_t(id)];
		// The event doesn't tell which sign changed, so all are compared with the save. Skipping
		// recorded ones keeps the list free of duplicates.
		if (!counter->sign->isUnlocked || IsGunShopCounterUnlocked(id))
			continue;
		GunShopManager::instance->gunShopSaveableData->unlockedGunShopCounterIndexes.push_back(id);
		// The repair counter has to stay at index 1, or another counter would complete this lesson
		// step.
		if (id == 1)
			GameTutorialManager::instance->OnSubTaskComplete("RepairCounterUnlock", "RC_GotoRepairCounter", "RepairGun");
	}
}

// ---- cashiers

void GunShopCounterManager::OnUpdateLevel() {
	CashierStatusChangeToWork();
	IfThere(GunsManager::instance)->ShowRepairGunTutorial();
}

// Completes the lesson that waits for the level at which cashiers can be hired.
void GunShopCounterManager::CashierStatusChangeToWork() const {
	// With >=, a player who jumps past the required level still completes the step.
	if (PlayerDataManager::instance->playerData->playerLevel >= EmployeeManager::instance->departments.at(0)->reqLevel)
		GameTutorialManager::instance->SetSubTaskToComplete("OnLevel3", "", true);
}

// ---- the player at a counter

int GunShopCounterManager::PlayerAtGunShopCounterId() const {
	for (const Ref<GunShopCounter>& counter : gunShopPosCounters)
		if (counter->counterCamScript->IsServing())
			return counter->Id();
	return -1;
}

void GunShopCounterManager::LeaveCashCounter(int counterId) {
	gunShopPosCounters.at(std::size_t(counterId))->PlayerLeavesCounter();
}

void GunShopCounterManager::FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) {
	// The first counter is read before kind is tested, so there must be one even for other kinds.
	// Without a match, target keeps its value.
	if (const std::vector<Ref<SceneObject>>& toys = gunShopPosCounters.at(0)->customerItemsList; kind == "GunShopCustomerBuyItem" && !toys.empty())
		target = toys[0];
}

void GunShopCounterManager::FindLessonButton(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& button) {
	// A counter that expects no button returns none, which must not overwrite a button already
	// found.
	if (const Ref<SceneObject> expected = kind == "GunShopCustomerBillingBuyItem" ? gunShopPosCounters.at(0)->GetExpectedButtonToInteract() : none)
		button = expected;
}
