#pragma once
#include "game/FutureManager.h"

// Still to come: the gun shop's counters, for sales and for repairs.
class GunShopCounterManager : public FutureManager<GunShopCounterManager> {
public:
	int playerAtGunShopCounterId = -1;
	void CreateCash(int, int) {}
	void OnInteractionWithCardSwipeMachine(int, const std::string&) {}
	void RollBackCurrancy(int) {}
	void OnResetExchangeCurrency(int) {}
	void OnConfirmChange(int) {}
	virtual Ref<SceneObject> GetExpectedBtnToInteract(int) const { return none; }
	virtual Ref<SceneObject> GetCounterCustomerItem(int) const { return none; }
};
