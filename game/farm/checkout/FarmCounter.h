#pragma once
#include "game/business/counter/ShopCounter.h"

// One of the market's checkout counters. What is paid goes to the player at once: it keeps no money.
class FarmCounter : public ShopCounter {
public:
	int counterId = -1; // its place in the manager's list
	Ref<SceneObject> cashier;

	void OnFirstFrame() override;

protected:
	bool ShowsTheWay() const override; // to the first customer's change
	bool CanPlayerLeave() override;

private:
	void OnServed(bool byCashier);
};
