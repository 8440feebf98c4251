#pragma once
#include "game/FutureManager.h"
#include "game/logistics/catalogue/ItemTypes.h"

// Still to come: knows and saves what was made on the farm, such as bottles of milk.
class CraftedItemManager : public FutureManager<CraftedItemManager> {
public:
	Routine InitializeData() { co_return; }
	Ref<SceneObject> GetPrefabByCustomerItemType(CustomerItemType) const { return none; }
};
