/*
 * Decides what a look at or a tap on a rack does, and registers the rack with the shop manager
 * when it joins the shop. Its shelves pass their hints here, and also taps made with empty hands.
 * Toys are placed by the shelf, not by the rack.
 */
#include "game/gunshop/shop/GunShopRack.h"

#include "engine/core/Register.h"
#include "game/gunshop/shop/GunShopItemDeliveryRack.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/gunshop/shop/GunShopRackShelf.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/app/GameController.h"
#include "game/ui/Hud.h"

REGISTER(GunShopRack)

int GunShopRack::Id() const {
	return itemsSavingProps->itemUniqueId;
}

// Both are needed: a rack in the player's hands may still carry the mark of its last good place.
bool GunShopRack::IsStanding() const {
	return !isObjectInteracting && itemsSavingProps->isPlacedRight;
}

void GunShopRack::OnHoverItems() {
	const Ref<ItemPickandPlace> held = Held();
	// Empty hands move the rack, a box of toys can be unloaded if the rack stands, and in other
	// cases only the name is shown.
	if (GameController::instance->AreHandsFree()) {
		OfferTap(Object(), "Tap to Reposition Rack");
	} else if (held && held.As<GunShopItemDeliveryRack>() && IsStanding()) {
		Warn("Tap to Place Item In Rack");
		OfferOutline(Object());
	} else {
		Hint(itemName, HoverInstructionType::Unknown);
	}
}

// Takes the rack up. Racks can't be sold, since the toys on them would be lost.
void GunShopRack::OnInteract() {
	if (GameController::instance->AreHandsFree())
		TakeUp();
}

void GunShopRack::OnJoin() {
	GunShopManager::instance->OnRackPlaced(this);
}

void GunShopRack::OnSetDown() {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	const std::string area = "GunShop_ItemPlace", task = "GSPlace_" + ToText(itemsSavingProps->Key());
	// Finishes the whole task under the rack's own key, unless that is already done.
	if (!tutorial->IsAreaTutorialComplete(area, task))
		tutorial->SetSubTaskToComplete(area, task, true);
}
