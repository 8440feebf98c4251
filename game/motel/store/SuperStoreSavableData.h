#pragma once
#include "game/business/Business.h"

// One product that stands in the supermarket.
struct SuperStoreItems : Record {
	int FIELD(catId) = 0;
	int FIELD(subCatId) = 0;
	int FIELD(itemId) = 0;
	int FIELD(rackId) = -1;
	int FIELD(shelfId) = 0;
	int FIELD(rackPlaceId) = -1;
	float FIELD(sellingPrice) = 0;
};

struct StoreRacksData : Record {
	int FIELD(catId) = 0;
	int FIELD(subCatId) = 0;
	int FIELD(itemId) = 0;
};

// The saved supermarket. Older games have it in a file of its own, without `state`.
struct SuperStoreSavableData : Record {
	bool FIELD(openStatus) = false;
	bool FIELD(isStorePurchased) = false;
	int FIELD(trashPickedCounter) = 0;
	int FIELD(dustRemovedCounter) = 0;
	int FIELD(doorWoodsRemovedCounter) = 0;
	int FIELD(servedCustomerCount) = 0;
	bool FIELD(initialRacksAssigned) = true;
	std::string FIELD(superStoreName) = "SUPERSTORE";
	std::vector<Shared<SuperStoreItems>> FIELD(placedItems);
	std::vector<Shared<StoreRacksData>> FIELD(placedRacks);
	std::vector<int> FIELD(activeCountersIndex);
	std::vector<int> FIELD(activeExpensionIndex);
	int FIELD(totalAdsWatchedForUnlockSuperStore) = 0;
	Shared<BusinessRecord> FIELD(state);
};
