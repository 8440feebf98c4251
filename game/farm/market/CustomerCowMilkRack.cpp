/*
 * Limits a market rack to one kind of milk bottle, for the player's hand as well as for the type
 * check.
 */
#include "game/farm/market/CustomerCowMilkRack.h"

#include "engine/core/Register.h"
#include "game/farm/market/CustomerRackShelf.h"
#include "game/farm/market/ICustomerRackItem.h"
#include "game/farm/milk/CraftedItemManager.h"

REGISTER(CustomerCowMilkRack)

bool CustomerCowMilkRack::CanRackAcceptItemType(CustomerItemType type) {
	// The rack's own milk passes even if the general list leaves it out.
	return type == acceptedMilkType || CustomerRack::CanRackAcceptItemType(type);
}

std::string CustomerCowMilkRack::CanAcceptItem(Ref<SceneObject> item) {
	const Ref<ICustomerRackItem> milk = CraftedItemManager::instance->GetPrefabByCustomerItemType(acceptedMilkType)->Find<ICustomerRackItem>();
	const CustomerItemType type = item->Find<ICustomerRackItem>()->GetCustomerItemType();
	// Chooses the wording: type 1000 or above is farm-made and reads "Only ... bottles allowed",
	// while 999 or below reads "This rack only accepts ...".
	const bool isMilk = int(type) >= CustomerItemData::firstCrafted;
	return type == acceptedMilkType ? "" : Format(isMilk ? "Only {0} bottles allowed" : "This rack only accepts {0} bottles", milk->GetDisplayName());
}
