#pragma once
#include "game/gunshop/counters/GunShopCounter.h"
#include "game/staff/Employer.h"
#include "game/ui/LessonTargets.h"

// The gun shop's counters: which ones the player owns, and who works there.
class GunShopCounterManager : public Behaviour, public LessonTargets, public Employer {
public:
	static inline Ref<GunShopCounterManager> instance;

	std::vector<Ref<GunShopCounter>> FIELD(gunShopPosCounters); // the first one comes with the shop
	int FIELD(cashierRequiredLevel) = 3; // from which somebody offers to work here for an ad

	void OnCreated() override { instance = this; }
	Routine InitializationGunShopCounterManager();
	void OnUpdateLevel();
	void SetCashier(int counterId, Ref<SceneObject> cashier); // none: he has left

	bool IsGunShopCounterUnlocked(int counterId) const;
	void AddUnlockGunShopCounter(int counterId);
	int PlayerAtGunShopCounterId() const; // -1: he serves at none
	void LeaveCashCounter(int counterId);

	std::string OnHiredByAd(EmployeeType type, int workPlaceIndex) override;
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;
	void FindLessonButton(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& button) override;

private:
	void OnSignChange();
	void CashierStatusChangeToWork() const;
	void ShowWorkplace(Ref<GunShopCounter> counter) const;
};
