#pragma once
#include "engine/core/Record.h"

enum class CraftedItemState { None = -1, AtStation, PickedByEmployee, InCustomerRack, OnCounter };

// The record of something that the farm made and that isn't in the market yet. The thing and the save list hold the same record.
struct CraftedItemSaveData : Record {
	int FIELD(uniqueId) = -1; // counted from 1
	int FIELD(itemType) = -1; // a CustomerItemType
	float FIELD(basePrice) = 0;
	int FIELD(state) = 0; // a CraftedItemState
};

struct MilkBottleSaveData : CraftedItemSaveData {
	int FIELD(penId) = -1;
	int FIELD(stationId) = -1;
	int FIELD(spawnPointIndex) = -1;
};

struct CraftedItemsSaveData : Record {
	std::vector<Shared<CraftedItemSaveData>> FIELD(items);
};
