#pragma once
#include "game/leisure/laundry/BasketPlaces.h"

// Dry clothes wait on it for their owners. It can be moved with its baskets while none of their owners waits at the counter, but not sold.
class LaundaryCleanClothRack : public BasketPlaces {
public:
	BasketHolder Kind() const override { return BasketHolder::Rack; }
	std::string WhyNotPut(const LaundaryBucket& basket) const override;
	void OnSellItem() override;

protected:
	std::string FullHandsText() const override { return "Can Not Place This Item In Rack"; }
	Ref<LaundaryBucket> BasketForPlayer() const override;
};
