/*
 * Keeps the rows of the cart and of the checkout in step with the shared bill. A checkout row is a
 * copy bound to its cart row through cartItemBar: it hands each change on, because the order is
 * read from the cart rows. Whoever changes a count also has to change StoreItemUIBase::totalBill
 * and then call UpdateCart.
 */
#include "game/logistics/store/CartItemValues.h"

#include "engine/core/Register.h"
#include "engine/data/Numbers.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/store/StoreItemUIBase.h"
#include "game/shell/Permissions.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(CartItemValues)
REGISTER(CheckoutCartItemValues)

// ---- in the cart

void CartItemValues::SetCartItemData(Ref<StoreItemUIBase> card, Ref<ItemDatabase> item, int count) {
	FindWidgets(*this); // not in OnCreated, which runs only once the list is shown
	Object()->name = item->itemName;
	itemData = item;
	itemCount = count;
	storeItemBtnRef = card;
	ShowLocalized(itemName, item->itemName);
	ShowCount();
}

void CartItemValues::UpdateCartItemData(Ref<StoreItemUIBase> card, int countToAdd) {
	storeItemBtnRef = card;
	UpdateCartItemData(countToAdd);
}

// Changes the row alone. The bill is left to the caller, as OnUpdateItemCount shows.
void CartItemValues::UpdateCartItemData(int countToAdd) {
	itemCount = SaturatedSum(itemCount, countToAdd);
	ShowCount();
}

void CartItemValues::ShowCount() {
	ShowPlain(cartTotalUnits, ToText(itemCount));
	ShowPlain(cartItemPrice, ToText(SaturatedProduct(itemCount, itemData->buyPrice)));
}

void CartItemValues::OnRemoveItemFromCart() {
	const Ref<UIController> screen = UIController::instance;
	if (!May(Permission::UseCart)) {
		Say(followTutorial);
		return;
	}
	// Takes the whole row off the bill: 3 boxes at 40 turn 200 into 80.
	StoreItemUIBase::totalBill = std::max(0, StoreItemUIBase::totalBill - SaturatedProduct(itemData->buyPrice, itemCount));
	// Called while the row still counts as a child, which is why it passes -1.
	screen->AdjustParentHeight(-1);
	Destroy(mainCartItem);
	Object()->Deactivate(); // no longer part of an order
	screen->UpdateCart();
	Destroy(Object());
}

// ---- on the checkout

void CheckoutCartItemValues::SetCheckoutCartItemData(Ref<CartItemValues> cartRow) {
	FindWidgets(*this);
	cartItemBar = cartRow;
	itemData = cartRow->itemData;
	Object()->name = itemData->itemName;
	itemCount = cartRow->itemCount;
	ShowLocalized(itemName, itemData->itemName);
	cartItemImg->Show(itemData->itemSprite);
	ShowCount();
}

void CheckoutCartItemValues::ShowCount() {
	ShowPlain(cartTotalUnits, ToText(itemCount));
	ShowPlain(cartItemPrice, Format("$ {0}", SaturatedProduct(itemCount, itemData->buyPrice)));
}

void CheckoutCartItemValues::OnUpdateItemCount(int val) {
	const Ref<UIController> screen = UIController::instance;
	// val may be negative. The count stays within 1 and mostUnits, so a last box goes only through
	// OnRemoveItemFromCart.
	if (itemCount + val < 1 || itemCount + val > CartItemValues::mostUnits)
		return;
	itemCount = SaturatedSum(itemCount, val);
	ShowCount();
	IfThere(cartItemBar)->UpdateCartItemData(val);
	// A negative val lowers the bill: -2 boxes at 40 take off 80.
	StoreItemUIBase::totalBill = SaturatedSum(StoreItemUIBase::totalBill, SaturatedProduct(val, itemData->buyPrice));
	screen->UpdateCart();
	screen->UpdateCheckoutDeliveryTruck();
}

void CheckoutCartItemValues::OnRemoveItemFromCart() {
	IfThere(cartItemBar)->OnRemoveItemFromCart();
	if (cartItemBar && cartItemBar->Object()->IsActive())
		return; // the tutorial refused to remove the row
	UIController::instance->UpdateCheckoutDeliveryTruck();
	Destroy(Object());
}
