#pragma once
#include <string>

enum class CustomerItemType;
enum class FarmContainerType;

// Something that can stand on a shelf of the market: a crate of eggs or a bottle of milk.
class ICustomerRackItem {
public:
	virtual ~ICustomerRackItem() = default;
	virtual CustomerItemType GetCustomerItemType() = 0;
	virtual void DisableTheScript() = 0; // called when the item lies on the counter; it no longer answers the player
	virtual float GetSellingPrice() = 0;
	virtual std::string GetDisplayName() = 0;
	virtual int GetItemUniqueId() = 0;
	virtual FarmContainerType GetContainerType() const = 0; // returns the kind under which the farm registers the item
	virtual void HideItemVisually() = 0; // called when a customer has taken the item
	virtual void ShowItemVisually() = 0;
	virtual void OnSellItemAtCounter() = 0; // called when the item is sold; it may remove itself
};
