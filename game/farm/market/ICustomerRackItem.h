#pragma once
#include <string>

enum class CustomerItemType;
enum class FarmContainerType;

// Something that can stand on a shelf of the market: a crate of eggs or a bottle of milk.
class ICustomerRackItem {
public:
	virtual ~ICustomerRackItem() = default;
	virtual CustomerItemType GetCustomerItemType() = 0;
	virtual void DisableTheScript() = 0; // it lies on the counter, and no longer answers the player
	virtual float GetSellingPrice() = 0;
	virtual std::string GetDisplayName() = 0;
	virtual int GetItemUniqueId() = 0;
	virtual FarmContainerType GetContainerType() const = 0; // as IFarmContainer::GetContainerType()
	virtual void HideItemVisually() = 0; // a customer has taken it
	virtual void ShowItemVisually() = 0;
	virtual void OnSellItemAtCounter() = 0; // it may remove itself
};
