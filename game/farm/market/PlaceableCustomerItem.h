#pragma once
#include "engine/core/Record.h"
#include "game/catalogue/ItemKey.h"
#include "game/catalogue/ItemTypes.h"

// Describes something that the market can sell: an item of the catalogue, or what the farm makes itself.
struct PlaceableCustomerItem : Record {
	CustomerItemType FIELD(itemType) = CustomerItemType::None;
	bool FIELD(isBoughtItem) = true;
	CategoryName FIELD(placeableMainCatId) = CategoryName::Animal;
	int FIELD(placeableSubCatId) = 0;
	int FIELD(placeableItemId) = 0;
	std::string FIELD(itemDisplayName); // empty: uses the name from the catalogue

	ItemKey Key() const { return {placeableMainCatId, placeableSubCatId, placeableItemId}; }
	bool MatchesBoughtItem(const ItemKey& item) const { return isBoughtItem && item == Key(); }
	bool MatchesCraftedItem(CustomerItemType type) const { return !isBoughtItem && type == itemType; }
	std::string GetDisplayName() const;
};
