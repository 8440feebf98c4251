#pragma once
#include "engine/core/Record.h"

enum class ItemLocationType { None = -1, OnGround, InRack, InSellMachine, InCustomerRack };

// An egg crate or a bottle that lies loose or stands in a rack or a machine.
struct RackItemSaveData : Record {
	int FIELD(uniqueId) = -1; // in the registry
	int FIELD(catId) = 0;
	int FIELD(subCatId) = 0;
	int FIELD(itemId) = 0;
	int FIELD(containerId) = -1;
	int FIELD(containerShelfId) = -1;
	int FIELD(containerShelfIndexPosId) = -1;
	int FIELD(fillSize) = 0;
	float FIELD(sellingPrice) = 0;
	int FIELD(itemLocationType) = 0; // an ItemLocationType
};

struct RackItemsSaveableData : Record {
	std::vector<Shared<RackItemSaveData>> FIELD(items);
};

// What stands in one furniture slot of a pen, and how full it is. The furniture holds the same record.
struct ContainerSlotSaveData : Record {
	int FIELD(slotType) = 0; // a PenSlotType
	int FIELD(slotIndex) = -1;
	int FIELD(uniqueId) = 0;
	int FIELD(penId) = -1;
	int FIELD(filledMainCatId) = -1;
	int FIELD(filledSubCatId) = -1;
	int FIELD(filledItemId) = -1;
	int FIELD(filledValue) = 0; // feed, water or eggs
};

struct PenSlotsData : Record {
	int FIELD(penId) = 0;
	std::vector<Shared<ContainerSlotSaveData>> FIELD(slots);
};

struct PenSlotsSaveableData : Record {
	std::vector<Shared<PenSlotsData>> FIELD(penSlots);
};
