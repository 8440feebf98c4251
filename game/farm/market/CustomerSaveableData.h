#pragma once
#include "game/farm/market/CustomerItemData.h"

#include <vector>

// One checkout counter.
struct FarmCounterSaveData : Record {
	int FIELD(counterIndex) = 0;
	bool FIELD(isUnlocked) = false;
	int FIELD(rvWatchedToUnlock) = 0; // ads so far
};

// All that the market saves, under "_CustomerData".
struct CustomerSaveableData : Record {
	std::vector<Shared<CustomerItemData>> FIELD(placedItems);
	unsigned FIELD(customerServedCountAtCounter) = 0; // by the player, in the whole game
	std::vector<Shared<FarmCounterSaveData>> FIELD(unlockCountersData);
};
