#include "game/catalogue/AnimalItemData.h"
#include "game/catalogue/GoodsItemData.h"

#include "engine/core/Register.h"

REGISTER(ItemDatabase)
REGISTER(AnimalProductionData)
REGISTER(EggData)
REGISTER(EggProductionData)
REGISTER(MilkProductionData)
REGISTER(AnimalItemData)
REGISTER(FoodItemData)
REGISTER(WaterItemData)
REGISTER(PackagingItemData)
REGISTER(FurnitureItemData)
REGISTER(MachineItemData)

Ref<ItemDatabase> ItemCategories::GetItem(int subCatId, int itemId) const {
	const auto subCategory = subCategories.find(subCatId);
	if (subCategory != subCategories.end())
		for (const Ref<ItemDatabase>& item : subCategory->second.items)
			if (item->itemID == itemId)
				return item;
	return none;
}
