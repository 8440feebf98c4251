#pragma once
#include "game/farm/market/CustomerItemData.h"

#include <vector>

// The record of one checkout counter.
struct FarmCounterSaveData : Record {
	int FIELD(counterIndex) = 0;
	bool FIELD(isUnlocked) = false;
	int FIELD(rvWatchedToUnlock) = 0; // ads watched so far
};

// All that the market saves, under "_CustomerData".
struct CustomerSaveableData : Record {
	std::vector<Shared<CustomerItemData>> FIELD(placedItems);
	unsigned FIELD(customerServedCountAtCounter) = 0; // how many customers the player has served so far
	std::vector<Shared<FarmCounterSaveData>> FIELD(unlockCountersData);
};
