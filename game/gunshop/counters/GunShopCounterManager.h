#pragma once
#include "game/FutureManager.h"
#include "game/progression/tutorial/LessonTargets.h"

// Still to come: the gun shop's counters, for sales and for repairs.
class GunShopCounterManager : public FutureManager<GunShopCounterManager>, public LessonTargets {
public:
	Routine InitializationGunShopCounterManager() { co_return; }
	virtual Ref<SceneObject> GetExpectedBtnToInteract(int) const { return none; }
	virtual Ref<SceneObject> GetCounterCustomerItem(int) const { return none; }
	void FindLessonItem(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& target) override {
		if (kind == "GunShopCustomerBuyItem")
			target = GetCounterCustomerItem(0);
	}
	void FindLessonButton(const std::string& kind, const std::vector<std::string>&, Ref<SceneObject>& button) override {
		if (const Ref<SceneObject> expected = kind == "GunShopCustomerBillingBuyItem" ? GetExpectedBtnToInteract(0) : none)
			button = expected;
	}
};
