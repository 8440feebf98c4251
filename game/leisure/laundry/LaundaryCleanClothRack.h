#pragma once
#include "game/leisure/laundry/BasketPlaces.h"

// A rack where dry clothes wait for their owners. It can't be sold with baskets on it.
class LaundaryCleanClothRack : public BasketPlaces {
public:
	BasketHolder Kind() const override { return BasketHolder::Rack; }
	std::string WhyNotPut(const LaundaryBucket& basket) const override;
	void OnInteract() override;
	void OnSellItem() override;
};
