#pragma once
#include "game/business/counter/ShopCounter.h"

// One of the market's checkout counters. The player gets the money at once; the counter keeps none.
class FarmCounter : public ShopCounter {
public:
	int counterId = -1; // index of the counter in FarmCounterManager's list
	Ref<SceneObject> cashier;

	void OnFirstFrame() override;

protected:
	bool ShowsTheWay() const override; // true for the player's first customer: a hand points at the next note or key
	bool CanPlayerLeave() override;

private:
	void OnServed(bool byCashier);
};
