#pragma once
#include "engine/core/Pose.h"
#include "engine/core/Record.h"
#include "game/catalogue/ItemKey.h"

class ItemDatabase;

// The saved record of one item. The item and the save list share it: what the item writes into it is saved.
struct ItemSavingProps : Record {
	int FIELD(mainCatId) = 0;
	int FIELD(subCatId) = 0;
	int FIELD(itemId) = 0;
	bool FIELD(isInBox) = false;
	int FIELD(itemCount) = 0;
	int FIELD(placedAreaId) = -1; // number of the motel room or farm pen; for a box on a storage rack, its place there
	int FIELD(itemUniqueId) = -1; // number of this piece of furniture among those of its kind; for a box on a storage rack, the rack's number
	bool FIELD(isPlacedRight) = false;
	bool FIELD(positionSaved) = false;
	bool FIELD(isXpGiven) = false;
	Vec3 FIELD(itemPosition);
	Quat FIELD(itemRotation);
	Quat FIELD(itemScale) = {0, 0, 0, 0};

	ItemKey Key() const { return {CategoryName(mainCatId), subCatId, itemId}; }
};

// Returns the record of a newly bought unit, in its box or out of it.
Shared<ItemSavingProps> NewItemRecord(const ItemDatabase& item, bool isInBox);
