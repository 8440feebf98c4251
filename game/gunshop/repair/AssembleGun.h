#pragma once
#include "game/gunshop/repair/GunRepairOrder.h"
#include "game/player/items/PlacableItem.h"

class GunShopCustomer;

// Still to come: a gun that was brought for repair, with its parts.
class AssembleGun : public PlacableItem {
public:
	Shared<OrderSaveableData> orderSaveableData;
	bool isGunPickable = false;
	void GunSettingOnAcceptOrder(int /*counterId*/, Ref<GunShopCustomer>) {}
};
