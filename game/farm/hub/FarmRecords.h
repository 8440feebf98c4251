#pragma once
#include "game/logistics/barn/IRackItem.h"

struct RackItemsSaveableData : Record {
	std::vector<Shared<RackItemSaveData>> FIELD(items);
};

// The saved record of one furniture slot of a pen: what stands there, and how full it is. The furniture holds the same record.
struct ContainerSlotSaveData : Record {
	int FIELD(slotType) = 0; // a PenSlotType
	int FIELD(slotIndex) = -1;
	int FIELD(uniqueId) = 0;
	int FIELD(penId) = -1;
	int FIELD(filledMainCatId) = -1;
	int FIELD(filledSubCatId) = -1;
	int FIELD(filledItemId) = -1;
	int FIELD(filledValue) = 0; // the amount of feed, water or eggs in it
};

struct PenSlotsData : Record {
	int FIELD(penId) = 0;
	std::vector<Shared<ContainerSlotSaveData>> FIELD(slots);
};

struct PenSlotsSaveableData : Record {
	std::vector<Shared<PenSlotsData>> FIELD(penSlots);
};
