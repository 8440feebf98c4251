#include "game/farm/market/CustomerCowMilkRack.h"

#include "engine/core/Register.h"
#include "game/farm/market/CustomerRackShelf.h"
#include "game/farm/market/ICustomerRackItem.h"

REGISTER(CustomerCowMilkRack)

bool CustomerCowMilkRack::CanRackAcceptItemType(CustomerItemType type) {
	return type == acceptedMilkType || CustomerRack::CanRackAcceptItemType(type);
}

std::string CustomerCowMilkRack::CanAcceptItem(Ref<SceneObject> item) {
	if (item->Find<ICustomerRackItem>()->GetCustomerItemType() == acceptedMilkType)
		return "";
	return acceptedMilkType == CustomerItemType::CowMilkBottle ? "This rack only accepts cow milk bottles" : "This rack only accepts goat milk bottles";
}
