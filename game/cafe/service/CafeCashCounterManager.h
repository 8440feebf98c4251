#pragma once
#include "game/business/counter/Till.h"

// A till at which the supermarket's shoppers can pay in the cafe. Its template is beach/CafeCheckout; none stands on the map yet.
class CafeCashCounterManager : public Till {
public:
	int totalCustomersServed = 0; // by the player

	void OnFirstFrame() override;

private:
	void OnServed(bool byCashier);
};
