/*
 * Shows a shelf's toy and its price on a tag, and lets the player change that price. A tap with
 * free hands stores this tag in GunShopManager's currentlyHoverPriceTagOnRack and gives the
 * shelf's first toy to the price panel. SetChangePrice then clears that field and passes an
 * accepted price on to the shelf. While the player carries something, hints and taps go to the
 * shelf instead.
 */
#include "game/gunshop/shop/PriceTagOnRackShelf.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/gunshop/shop/GunShopPanels.h"
#include "game/gunshop/shop/GunShopRackShelf.h"
#include "game/shell/SoundController.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/Hud.h"

REGISTER(PriceTagOnRackShelf)

void PriceTagOnRackShelf::Show(const GunShopitem& item) {
	itemImg->Show(GameManager::instance->GetItem(item.Key())->itemSprite);
	ShowPlain(sellingPriceTxt, "$" + ToText(item.sellingPrice));
	Object()->Activate();
}

void PriceTagOnRackShelf::Hide() {
	Object()->Deactivate();
	// The panel is dismissed only if it belongs to this tag, so a shelf that empties doesn't
	// disturb a price change on another one.
	if (GunShopManager::instance->currentlyHoverPriceTagOnRack == this)
		GunShopPanels::instance->ShowPriceTagPanel(false);
}

// ---- hints and taps

Ref<GunShopRackShelf> PriceTagOnRackShelf::Shelf() const {
	return Object()->FindAbove<GunShopRackShelf>();
}

// Shows the hint of the shelf if the player carries something, since he may want to put it there.
void PriceTagOnRackShelf::OnHoverItems() {
	if (!GameController::instance->AreHandsFree())
		Shelf()->OnHoverItems();
	else if (!GunShopPanels::instance->changeRackPriceHoverPanel->IsActive())
		OfferTap(Object(), "Tap to Change Selling Price");
}

void PriceTagOnRackShelf::OnInteract() {
	if (!GameController::instance->AreHandsFree()) {
		Shelf()->OnInteract();
		return;
	}
	const Shared<GunShopitem> item = Shelf()->FirstItem();
	if (!item)
		return;
	GunShopManager::instance->currentlyHoverPriceTagOnRack = this;
	GunShopPanels::instance->SetDataOnChangeRackPricePanel(item);
}

// ---- changing the price

void PriceTagOnRackShelf::SetChangePrice(int price) {
	GunShopManager::instance->currentlyHoverPriceTagOnRack = none;
	const Ref<GunShopRackShelf> shelf = Shelf();
	// The edit has ended by now, even if the price is refused. Zero, a negative price, an empty
	// shelf or an unchanged price leaves the toys as they are, without a sound.
	if (price <= 0 || !shelf->FirstItem() || int(shelf->FirstItem()->sellingPrice) == price)
		return;
	shelf->UpdatePriceOnRackShelf(price);
	SoundController::instance->OnPlayInteractionSound(priceSound);
}

// Changes only the text on the tag; the toy's own sellingPrice isn't touched here.
void PriceTagOnRackShelf::SetSellingPrice(int price) {
	ShowPlain(sellingPriceTxt, "$" + FormatNumber("0.00", price));
}
