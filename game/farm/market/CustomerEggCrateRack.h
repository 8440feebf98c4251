#pragma once
#include "game/farm/market/CustomerRack.h"

// Holds crates of eggs; the player brings only full ones.
class CustomerEggCrateRack : public CustomerRack {
public:
	bool CanStockerPlaceItem(CategoryName category, int subCategoryId) override;
	bool CanRackAcceptItemType(CustomerItemType type) override;
	std::string CanAcceptItem(Ref<SceneObject> item) override;
	std::string CanAcceptItemFromEmployee(Ref<SceneObject> item) override;
};
