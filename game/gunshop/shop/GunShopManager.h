#pragma once
#include "game/FutureManager.h"
#include "game/gunshop/shop/PriceTagOnRackShelf.h"

// Still to come: the gun shop: bought, cleaned, stocked and opened.
class GunShopManager : public FutureManager<GunShopManager> {
public:
	Ref<PriceTagOnRackShelf> currentlyHoverPriceTagOnRack;
	void OpenGunShop(bool) {}
	bool CanOpenGunShop() { return false; }
	virtual Ref<SceneObject> GetRackById(const std::vector<std::string>&, bool) const { return none; }
};
