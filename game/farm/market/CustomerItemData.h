#pragma once
#include "engine/core/Record.h"

// The record of a thing on a shelf of the market. A customer's list of wishes holds the same records.
struct CustomerItemData : Record {
	int FIELD(rackId) = -1;
	int FIELD(rackShelfId) = -1;
	int FIELD(rackShelfPlaceId) = -1;
	int FIELD(itemType) = 0; // a CustomerItemType
	int FIELD(itemUniqueId) = 0;
	int FIELD(catId) = -1; // this and the next two are the catalogue's ids; -1: the farm made the thing
	int FIELD(subCatId) = -1;
	int FIELD(itemId) = -1;
	int FIELD(fillSize) = 0; // how many eggs are in a crate
	int FIELD(craftedItemId) = -1;
	float FIELD(sellingPrice) = 0;

	static constexpr int firstCrafted = 1000; // types from this number on are made by the farm, such as milk
	bool IsBoughtItem() const { return itemType < firstCrafted; }
	bool IsCraftedItem() const { return itemType >= firstCrafted; }
};
