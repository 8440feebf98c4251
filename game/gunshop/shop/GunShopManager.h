#pragma once
#include "game/FutureManager.h"
#include "game/progression/tutorial/LessonTargets.h"
#include "game/gunshop/shop/PriceTagOnRackShelf.h"

// Still to come: the gun shop: bought, cleaned, stocked and opened.
class GunShopManager : public FutureManager<GunShopManager>, public LessonTargets {
public:
	Ref<PriceTagOnRackShelf> currentlyHoverPriceTagOnRack;
	Routine InitializeGunShopData() { co_return; }
	void OpenGunShop(bool) {}
	bool CanOpenGunShop() { return false; }
	virtual Ref<SceneObject> GetRackById(const std::vector<std::string>&, bool) const { return none; }
	void FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) override {
		if (kind == "GunShopRack")
			target = GetRackById(ids, true);
	}
};
