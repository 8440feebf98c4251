#pragma once
#include "engine/core/Behaviour.h"

class FarmCounter;
struct FarmCounterSaveData;

// Knows the market's counters by their numbers, which of them the player has bought, and who works there.
class FarmCounterManager : public Behaviour {
public:
	static inline Ref<FarmCounterManager> instance;

	std::vector<Ref<FarmCounter>> FIELD(countersData); // a counter's number is its index here

	void OnCreated() override { instance = this; }

	Routine InitializeFarmCounterManager(); // call it after the market's record was loaded
	void OnUpdateLevel() { UpdateFarmCountersLockState(); }
	void UpdateFarmCountersLockState();

	Ref<FarmCounter> GetCounter(int id) const; // returns none if there is no such counter
	bool IsCounterUnlocked(int id) const;
	bool IsCashierPurchaseBeforeTutorialComplete(int id) const; // returns whether lessons allow hiring a cashier; if not, tells the player why
	Shared<FarmCounterSaveData> GetOrCreateCounterSaveData(int id) const;

	void AddCashierToCounter(int id, Ref<SceneObject> cashier);
	void RemoveCashierFromCounter(int id);

private:
	void OnCounterChanged(int id);
};
