#pragma once
#include "game/catalogue/ItemTypes.h"
#include "game/farm/market/CustomerRack.h"

// A market rack for bottles of milk, from cows or from goats.
class CustomerCowMilkRack : public CustomerRack {
public:
	CustomerItemType FIELD(acceptedMilkType) = CustomerItemType::CowMilkBottle;

	bool CanRackAcceptItemType(CustomerItemType type) override;
	std::string CanAcceptItem(Ref<SceneObject> item) override;
};
