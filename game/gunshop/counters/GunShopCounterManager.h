#pragma once
#include "engine/core/Behaviour.h"
#include "game/ui/LessonTargets.h"

class GunShopCounter;

// The gun shop's counters: which ones the player owns.
class GunShopCounterManager : public Behaviour, public LessonTargets {
public:
	static inline Ref<GunShopCounterManager> instance;

	std::vector<Ref<GunShopCounter>> FIELD(gunShopPosCounters); // the first one comes with the shop

	void OnCreated() override { instance = this; }
	Routine InitializationGunShopCounterManager();
	void OnUpdateLevel();

	bool IsGunShopCounterUnlocked(int counterId) const;
	void AddUnlockGunShopCounter(int counterId);
	int PlayerAtGunShopCounterId() const; // -1: the player serves at none
	void LeaveCashCounter(int counterId);

	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override;
	void FindLessonButton(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& button) override;

private:
	void OnSignChange();
	void CashierStatusChangeToWork() const;
};
