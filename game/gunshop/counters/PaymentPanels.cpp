/*
 * Passes the payment buttons on to the gun shop counter at which the player stands. Each handler
 * first asks CounterOfPlayer and does nothing if it gets none. Otherwise it hands the counter's id
 * to the manager, then answers the press with a vibration for cash and card, or a sound for undo,
 * reset and confirm.
 */
#include "game/ui/UIController.h"

#include "game/gunshop/counters/GunShopCounterManager.h"
#include "game/shell/app/GameManager.h"

// The counter at which the player stands.
static Ref<GunShopCounterManager> CounterOfPlayer() {
	const Ref<GunShopCounterManager> counters = GunShopCounterManager::instance;
	// An id of -1 means that the player is at no counter. This and a missing manager both give
	// none, so one test is enough in the handlers.
	return counters && counters->playerAtGunShopCounterId != -1 ? counters : none;
}

void UIController::OnExchangeCurrencyPressed(int index) {
	if (const Ref<GunShopCounterManager> counters = CounterOfPlayer()) {
		counters->CreateCash(counters->playerAtGunShopCounterId, index);
		GameManager::instance->LightVibration();
	}
}

void UIController::OnCardBtnPressed(std::string val) {
	if (const Ref<GunShopCounterManager> counters = CounterOfPlayer()) {
		counters->OnInteractionWithCardSwipeMachine(counters->playerAtGunShopCounterId, val);
		GameManager::instance->LightVibration();
	}
}

void UIController::OnUndoExchangeCash() {
	if (const Ref<GunShopCounterManager> counters = CounterOfPlayer()) {
		counters->RollBackCurrancy(counters->playerAtGunShopCounterId);
		PlayButtonSound();
	}
}

void UIController::OnResetExchangeCurrency() {
	if (const Ref<GunShopCounterManager> counters = CounterOfPlayer()) {
		counters->OnResetExchangeCurrency(counters->playerAtGunShopCounterId);
		PlayButtonSound();
	}
}

void UIController::OnConfirmCash() {
	if (const Ref<GunShopCounterManager> counters = CounterOfPlayer()) {
		counters->OnConfirmChange(counters->playerAtGunShopCounterId);
		PlayButtonSound();
	}
}
