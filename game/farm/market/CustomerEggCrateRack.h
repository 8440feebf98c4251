#pragma once
#include "game/farm/market/CustomerRack.h"

// A market rack for egg crates. The player can only put full ones here.
class CustomerEggCrateRack : public CustomerRack {
public:
	bool CanStockerPlaceItem(CategoryName category, int subCategoryId) override;
	bool CanRackAcceptItemType(CustomerItemType type) override;
	std::string CanAcceptItem(Ref<SceneObject> item) override;
	std::string CanAcceptItemFromEmployee(Ref<SceneObject> item) override;
};
