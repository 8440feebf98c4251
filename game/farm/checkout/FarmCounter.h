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

	int counterId = -1; // its place in the manager's list
	Ref<SceneObject> cashier;

	void OnFirstFrame() override;
	void OnHoverItems() override;
	void OnInteract() override;

	bool IsUnlocked() const;

protected:
	bool ShowsTheWay() const override; // to the first customer's change
	bool MayLeave() override;

private:
	void OnServed(bool byCashier);
};
