/*
 * Lets a rack take only clean baskets while it has a free place, and refuses its sale until the
 * last basket is gone.
 */
#include "game/leisure/laundry/LaundaryCleanClothRack.h"

#include "engine/core/Register.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/ui/Hud.h"

REGISTER(LaundaryCleanClothRack)

std::string LaundaryCleanClothRack::WhyNotPut(const LaundaryBucket& basket) const {
	// Clean means Ready or Dispatched, so a basket whose owner has already been called passes too.
	if (!basket.IsClean())
		return "Bucket is not ready to be placed In Rack";
	return FreePlace() < 0 ? "Can Not Place More Buckets In This Rack" : BasketPlaces::WhyNotPut(basket);
}

void LaundaryCleanClothRack::OnInteract() {
	if (Held() && !Held<LaundaryBucket>())
		Say("Can Not Place This Item In Rack");
	else
		BasketPlaces::OnInteract();
}

void LaundaryCleanClothRack::OnSellItem() {
	if (CountBaskets() > 0)
		Say("Can Not Sell Filled Rack!");
	else
		BasketPlaces::OnSellItem();
}
