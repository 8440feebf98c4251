#pragma once
#include "engine/core/Record.h"

// One thing on a shelf of the market, and a customer's wish for it.
struct CustomerItemData : Record {
	int FIELD(rackId) = -1;
	int FIELD(rackShelfId) = -1;
	int FIELD(rackShelfPlaceId) = -1;
	int FIELD(itemType) = 0; // a CustomerItemType
	int FIELD(itemUniqueId) = 0;
	int FIELD(catId) = -1; // in the catalogue, if it was bought
	int FIELD(subCatId) = -1;
	int FIELD(itemId) = -1;
	int FIELD(fillSize) = 0; // eggs in a crate
	int FIELD(craftedItemId) = -1;
	float FIELD(sellingPrice) = 0;

	static constexpr int firstCrafted = 1000; // what the farm makes itself, such as milk
	bool IsBoughtItem() const { return itemType < firstCrafted; }
	bool IsCraftedItem() const { return itemType >= firstCrafted; }
};
