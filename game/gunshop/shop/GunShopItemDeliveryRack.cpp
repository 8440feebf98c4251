/*
 * Reports the lesson's steps when the player takes up a box of toys and when the box is spent,
 * which also refreshes the shop's progress line.
 */
#include "game/gunshop/shop/GunShopItemDeliveryRack.h"

#include "engine/core/Register.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/progression/tutorial/GameTutorialManager.h"

REGISTER(GunShopItemDeliveryRack)

static void Teach(const ItemKey& item, const std::string& step) {
	const std::string key = ToText(item);
	GameTutorialManager::instance->OnSubTaskComplete("GSPlace_" + key, step + key, "GunShop_ItemPlace");
}

void GunShopItemDeliveryRack::TakeUp() {
	DeliveryRack::TakeUp();
	Teach(itemsSavingProps->Key(), "GS_");
}

void GunShopItemDeliveryRack::OnSpent() {
	Teach(itemsSavingProps->Key(), "GSPlaceS_");
	GunShopManager::instance->UpdateGameProgressBar();
}
