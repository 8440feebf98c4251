#pragma once
#include "engine/core/Record.h"

// One toy on a shelf of the gun shop, and its price.
struct GunShopitem : Record {
	int catId = 0, subCatId = 0, itemId = 0;
	float sellingPrice = 0;
};
