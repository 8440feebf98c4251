#pragma once
#include <string>

enum class CustomerItemType;
enum class FarmContainerType;

// What can stand on a shelf of the market: a crate of eggs, a bottle of milk.
class ICustomerRackItem {
public:
	virtual ~ICustomerRackItem() = default;
	virtual CustomerItemType GetCustomerItemType() = 0;
	virtual void DisableTheScript() = 0; // on the counter it no longer answers the player
	virtual float GetSellingPrice() = 0;
	virtual std::string GetDisplayName() = 0;
	virtual int GetItemUniqueId() = 0;
	virtual FarmContainerType GetContainerType() const = 0; // as an IFarmContainer
	virtual void HideItemVisually() = 0; // a customer has taken it
	virtual void ShowItemVisually() = 0;
	virtual void OnSellItemAtCounter() = 0; // it may remove itself
};
