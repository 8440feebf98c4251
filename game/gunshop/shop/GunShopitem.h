#pragma once
#include "engine/core/Record.h"
#include "game/catalogue/ItemKey.h"

enum class ItemSize { Small, Medium, Large, None };
enum class RotationType { None, Horizontal, Vertical };

// One toy on a shelf of the gun shop, and its price. The shop's record, the shelf and the customer who wants the toy hold
// the same one.
struct GunShopitem : Record {
	int FIELD(catId) = 0;
	int FIELD(subCatId) = 0;
	int FIELD(itemId) = 0;
	int FIELD(rackId) = -1; // -1: on no rack
	int FIELD(rackShelfId) = 0;
	int FIELD(shelfSizeId) = 0;
	int FIELD(rackShelfPlaceId) = -1;
	int FIELD(rotationStatus) = 0; // a RotationType: how the toy lay on its delivery rack
	float FIELD(sellingPrice) = 0;

	ItemKey Key() const { return {CategoryName(catId), subCatId, itemId}; }
};

// The gun shop's record in the save file.
struct GunShopSavableData : Record {
	bool FIELD(openStatus) = false;
	bool FIELD(isGunShopPurchased) = false;
	bool FIELD(isDustBinTrashCleaned) = false;
	bool FIELD(isMopTrashCleaned) = false;
	std::vector<Shared<GunShopitem>> FIELD(placedItems);
	unsigned FIELD(customerServedCountAtGunShop) = 0;
	std::vector<int> FIELD(unlockedGunShopCounterIndexes);
	std::string FIELD(gunShopName); // empty: the shop still has its first name
	int FIELD(removedTrash) = 0; // missing in older saves, which only tell whether all trash was removed
	int FIELD(removedDust) = 0;
};
