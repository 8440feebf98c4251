/*
 * Names an item by its own display name if it has one, otherwise by its crafted type or its
 * catalogue entry.
 */
#include "game/farm/market/PlaceableCustomerItem.h"

#include "engine/core/Register.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/shell/app/GameManager.h"

REGISTER(PlaceableCustomerItem)

std::string PlaceableCustomerItem::GetDisplayName() const {
	if (!itemDisplayName.empty())
		return itemDisplayName;
	if (!isBoughtItem)
		return ToText(itemType);
	const Ref<ItemDatabase> entry = GameManager::instance->GetItem(Key());
	return entry && !entry->itemName.empty() ? entry->itemName : "Unknown Item";
}
