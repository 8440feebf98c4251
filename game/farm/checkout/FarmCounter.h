#pragma once
#include "game/business/Till.h"

class CounterQueue;
class UnlockSign;

// One of the market's checkout counters. It is bought at its lock; until then nobody serves or queues here. What is paid
// goes to the player at once: a counter keeps no money. A cashier serves with Till::OnCashierInteract.
class FarmCounter : public Till {
public:
	Ref<CounterQueue> FIELD(queue);
	Ref<UnlockSign> FIELD(lock);
	Ref<SceneObject> FIELD(rvCashier); // a cashier who can be hired for ads, while there is none

	int counterId = -1; // its place in the manager's list
	Ref<SceneObject> cashier;

	void OnFirstFrame() override;
	void OnHoverItems() override;
	void OnInteract() override;

	bool IsUnlocked() const;
	void CheckForCashierSpawnRV();
	void DisableCashierRV();

protected:
	bool ShowsTheWay() const override; // to the first customer's change
	bool MayLeave() override;

private:
	void OnServed(bool byCashier);
};
