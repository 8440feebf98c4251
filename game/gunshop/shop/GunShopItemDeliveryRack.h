#pragma once
#include "game/business/furniture/DeliveryRack.h"
#include "game/gunshop/shop/GunShopitem.h"

// A box of toys that the player carries to a shelf. There, one toy after the other flies into its place.
class GunShopItemDeliveryRack : public DeliveryRack {
public:
	ItemSize FIELD(itemSize) = ItemSize::Small;
	RotationType FIELD(rotationType) = RotationType::None;

protected:
	void TakeUp() override;
	void OnSpent() override;
};
