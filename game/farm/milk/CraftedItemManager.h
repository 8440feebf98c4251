#pragma once
#include "engine/core/Behaviour.h"
#include "game/farm/milk/CraftedItemData.h"
#include "game/farm/milk/CraftedItemSaveData.h"

class CraftedItem;

// Numbers and saves what the farm made itself, such as bottles of milk, until it stands in the market.
class CraftedItemManager : public Behaviour {
public:
	static inline Ref<CraftedItemManager> instance;

	std::vector<Shared<CraftedItemData>> FIELD(craftedItemsData);

	std::vector<Ref<CraftedItem>> activeCraftedItems;
	Shared<CraftedItemsSaveData> saveData;
	int nextId = 1;

	void OnCreated() override { BecomeInstance(instance); }

	Routine InitializeData();

	int RegisterNewItem(Ref<CraftedItem> item); // returns the item's new number
	void RegisterLoadedItem(Ref<CraftedItem> item);
	void RemoveItem(Ref<CraftedItem> item); // call it when the item has reached the market
	Ref<SceneObject> GetItem(int uniqueId) const;
	Ref<SceneObject> GetPrefabByCustomerItemType(CustomerItemType type) const;
	void SpawnFromSave(Shared<CraftedItemSaveData> record);
};
