#include "game/leisure/laundry/LaundaryCleanClothRack.h"

#include "engine/core/Register.h"
#include "game/leisure/laundry/LaundaryBucket.h"
#include "game/leisure/laundry/LaundaryCustomer.h"
#include "game/leisure/laundry/LaundaryCustomerManager.h"
#include "game/ui/Hud.h"

REGISTER(LaundaryCleanClothRack)

std::string LaundaryCleanClothRack::WhyNotPut(const LaundaryBucket& basket) const {
	if (!basket.IsClean())
		return "Bucket is not ready to be placed In Rack";
	return FreePlace() < 0 ? "Can Not Place More Buckets In This Rack" : BasketPlaces::WhyNotPut(basket);
}

// Returns the basket whose owner waits at the counter.
Ref<LaundaryBucket> LaundaryCleanClothRack::BasketForPlayer() const {
	const Ref<LaundaryCustomer> owner = LaundaryCustomerManager::instance->GetCustomerAtCounter();
	for (int i = 0; owner && i < int(places.size()); i++)
		if (const Ref<LaundaryBucket> basket = At(i); basket && basket->laundaryCustomer == owner && !basket->IsReserved())
			return basket;
	return none;
}

void LaundaryCleanClothRack::OnSellItem() {
	if (CountBaskets() > 0)
		Say("Can Not Sell Filled Rack!");
	else
		BasketPlaces::OnSellItem();
}
