/*
 * Registers the catalogue's record types and looks up items and their single-unit templates.
 */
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

Ref<SceneObject> UnitOf(const Ref<ItemDatabase>& item) {
	// The cast gives none for a class that isn't a provider, such as water or furniture.
	const Ref<ISingleItemPrefabProvider> provider = item.As<ISingleItemPrefabProvider>();
	return provider ? provider->GetSingleItemPrefab() : none;
}

Ref<ItemDatabase> ItemCategories::GetItem(int subCatId, int itemId) const {
	const auto subCategory = subCategories.find(subCatId);
	// Ids must match exactly, and ItemKey::any isn't a wildcard here. If two items share an id,
	// the first loaded wins.
	if (subCategory != subCategories.end())
		for (const Ref<ItemDatabase>& item : subCategory->second.items)
			if (item->itemID == itemId)
				return item;
	return none;
}
