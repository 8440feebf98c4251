/*
 * Keeps two lists of the same items: the saved records and the live objects. RegisterNewItem adds
 * to both, while loading fills only the second, since the records are already in the first.
 * RemoveItem clears both once the market has taken the item over. GetItem finds an object by its
 * number, so numbers must not repeat.
 */
#include "game/farm/milk/CraftedItemManager.h"

#include "engine/core/Register.h"
#include "game/farm/milk/CraftedItem.h"
#include "game/shell/save/Saved.h"

#include <algorithm>

REGISTER(CraftedItemSaveData)
REGISTER(MilkBottleSaveData)
REGISTER(CraftedItemsSaveData)
REGISTER(CraftedItemData)
REGISTER(MilkCraftedItemData)
REGISTER(CraftedItemManager)

// ---- loading and saving

Routine CraftedItemManager::InitializeData() {
	saveData = Saved<CraftedItemsSaveData>("_CraftedItemsData", this);
	Await(RestoreEach(saveData->items, {this, &CraftedItemManager::SpawnFromSave}));
}

void CraftedItemManager::SpawnFromSave(Shared<CraftedItemSaveData> record) {
	// Comes before the returns below, so that the number of a skipped record isn't given out again
	// either. After records 3 and 7, the next new item gets 8.
	nextId = std::max(nextId, record->uniqueId + 1);
	// The market respawns what stands on its racks; spawning it here too would double it.
	if (record->state == int(CraftedItemState::InCustomerRack))
		return;
	const Ref<SceneObject> original = GetPrefabByCustomerItemType(CustomerItemType(record->itemType));
	if (!original) {
		LogError("Nothing is made of type {0}", record->itemType);
		return;
	}
	if (const Ref<CraftedItem> item = Spawn(original)->Find<CraftedItem>()) {
		item->InitializeWithSaveData(record);
		RegisterLoadedItem(item);
	}
}

// ---- the list of items that aren't in the market yet

int CraftedItemManager::RegisterNewItem(Ref<CraftedItem> item) {
	const Shared<CraftedItemSaveData> record = item->craftedItemSaveData;
	// The number is written into the record, so an item without one can't be registered.
	if (!record) {
		LogError("Item save data is null! Call InitializeAsNew() first");
		return -1;
	}
	record->uniqueId = nextId++;
	saveData->items.push_back(record);
	activeCraftedItems.push_back(item);
	return record->uniqueId;
}

void CraftedItemManager::RegisterLoadedItem(Ref<CraftedItem> item) {
	if (item->craftedItemSaveData)
		activeCraftedItems.push_back(item);
	else
		LogError("Item save data is null!");
}

void CraftedItemManager::RemoveItem(Ref<CraftedItem> item) {
	std::erase(activeCraftedItems, item);
	std::erase(saveData->items, item->craftedItemSaveData);
}

Ref<SceneObject> CraftedItemManager::GetItem(int uniqueId) const {
	for (const Ref<CraftedItem>& item : activeCraftedItems)
		if (item && item->GetItemUniqueId() == uniqueId)
			return item->Object();
	return none;
}

Ref<SceneObject> CraftedItemManager::GetPrefabByCustomerItemType(CustomerItemType type) const {
	for (const Shared<CraftedItemData>& data : craftedItemsData)
		if (data->craftItemType == type)
			return data->craftItemPrefab;
	return none;
}
