/*
 * Adds up what the cart costs with delivery, shows the sums in the cart and on the checkout page,
 * and turns the cart into an order. The rows under parentItemUnitPriceBar are the cart itself,
 * while the price of the goods is kept apart in StoreItemUIBase::totalBill, so whoever changes one
 * must change the other and then call UpdateCart, which counts itemsInCart anew. Both ways of
 * ordering the cart end in ProcessCartPurchasing, which charges, sends and empties. OnPurchaseItem
 * goes past the cart and puts a single item into the hand.
 */
#include "game/ui/UIController.h"

#include "engine/data/Numbers.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/logistics/boxes/BoxManager.h"
#include "game/logistics/store/CartItemValues.h"
#include "game/logistics/store/StoreItemUIBase.h"
#include "game/logistics/trucks/DeliveryTruckManager.h"
#include "game/logistics/trucks/DeliveryTruckUIManager.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/Permissions.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/ads/AdsMediationManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"

#include <algorithm>

static constexpr Colour overfull{1, 0, 0, 1}, cartFill{0.2392157f, 0.7333333f, 0.898f, 1}, checkoutFill{1, 0.627451f, 0.12545f, 1};

// The price of the goods alone, without delivery. It is shared with the rows of the cart, and
// returned as a reference so that it can be set here.
static int& TotalBill() {
	return StoreItemUIBase::totalBill;
}

// The truck that is to bring the order. On a map without trucks, it takes a single box and costs nothing.
struct Truck {
	int capacity = 1, deliveryCharges = 0, unloadingCharges = 0;
	// Stays true without trucks, so a large order is not sent back to choose a bigger one.
	bool isLargest = true, isUnloading = false;

	// Reads the active truck at this moment. Make a new Truck after the player changes the truck
	// or the unloading, as an older one keeps the former numbers.
	Truck() {
		const Ref<DeliveryTruckManager> trucks = DeliveryTruckManager::instance;
		if (!trucks)
			return;
		const DeliveryTrucks& active = trucks->ActiveTruck();
		// At least 1, because Fill divides by it.
		capacity = std::max(1, active.deliveryTruckCapacity);
		deliveryCharges = active.deliveryCharges;
		isUnloading = trucks->truckData->autoDeliveryUnloading;
		unloadingCharges = isUnloading ? active.unloadingCharges : 0;
		isLargest = trucks->IsMaxCapacityTruckSelected();
	}
	int Charges() const { return deliveryCharges + unloadingCharges; } // for one trip
	// Stops at 1: 30 boxes in a truck for 20 still show 100%, and only the colour tells that they
	// are too many.
	float Fill(int units) const { return std::min(float(units) / float(capacity), 1.f); }
};

// Cuts off the fraction: 5 of 8 boxes are 0.625 and show as 62%.
static std::string Percent(float share) {
	return Format("{0}%", int(share * 100));
}

// ---- the cart

void UIController::AdjustParentHeight(int childToAdd) {
	// Counts the rows that are there now plus childToAdd, so call it before a row is added or
	// removed: 3 rows and -1 give the height of 2. A 0 does not mean "no change" but an empty list
	// of no height.
	const float row = itemPriceUnitBar->Find<Rect>()->size.y + parentItemUnitPriceBar->Find<Column>()->spacing;
	parentItemUnitPriceBar->Find<Rect>()->size.y = childToAdd == 0 ? 0 : float(parentItemUnitPriceBar->ChildCount() + childToAdd) * row;
}

void UIController::ForgetCart() {
	TotalBill() = 0;
}

// Without the permission this only adds a message and empties the cart all the same.
// ProcessCartPurchasing relies on that to clear the cart after an order during the lessons.
void UIController::OnPressRemoveAllItems() {
	if (!May(Permission::UseCart))
		DisplayInstructions("Follow Tutorial First!");
	for (const Ref<SceneObject>& row : parentItemUnitPriceBar->Children()) {
		row->Deactivate(); // no longer part of an order
		Destroy(row);
	}
	// The bill has to be 0 before UpdateCart, which adds it to the total on show.
	ForgetCart();
	UpdateCart();
	AdjustParentHeight(0);
	Report("ItemsCleared");
}

// Copies the active rows in the order of the list. The copy holds item and count, so an order can
// still be sent from it after the rows are gone.
static std::vector<BoxDataToSpawn> OrderLines(const Ref<SceneObject>& cart) {
	std::vector<BoxDataToSpawn> lines;
	for (const Ref<SceneObject>& row : cart->Children())
		if (row->IsActive())
			if (const Ref<CartItemValues> values = row->Find<CartItemValues>())
				lines.push_back({values->itemData, values->itemCount});
	return lines;
}

void UIController::OnPressBuyItems() {
	if (TotalBill() < 1)
		return;
	// A truck that is not the largest has to take everything in one trip. With 30 boxes and room
	// for 20 the player is sent to the checkout, while the largest truck would simply drive twice.
	if (const Truck truck; itemsInCart > truck.capacity && !truck.isLargest) {
		DisplayCheckoutPanel(); // where the player can choose a bigger truck
		ShowInstruction("Select Bigger truck for delivery!");
		return;
	}
	IfThere(AdsMediationManager::instance)->OfferInterstitial(May(Permission::UseCart));
	ProcessCartPurchasing(false);
}

// ---- one item, straight into the hand

void UIController::OnPurchaseItem(Ref<ItemDatabase> item) {
	// Compares the money before anything changes, so a refusal leaves the hand and the open
	// screen's goods as they were.
	const Ref<GameController> game = GameController::instance;
	if (PlayerDataManager::instance->playerData->Money() < item->buyPrice) {
		Report("NoCashSinglePur");
		EnableNoCashPanel();
		return;
	}
	IfThere(ItemPickandPlace::Held())->ThrowPickedObjects();
	if (game->currentPickedTool)
		OnPressDeactivateAllToolsButton();
	// If the hand could not be emptied, stop before the object is made and paid for.
	if (game->currentPicketItem)
		return;

	const Ref<SceneObject> object = Spawn(item->itemPrefab);
	object->Activate();
	const Ref<ItemPickandPlace> bought = object->Find<ItemPickandPlace>();
	bought->BecomeItem(*item);
	bought->SetSpawnedItemProp(item, object);
	bought->AddItemToSavingList();
	IfThere(object->Find<IRuntimeSpawn>())->OnNewSpawnItem();

	IfThere(AdsMediationManager::instance)->OfferInterstitial();
	// Comes after the last early return, so nothing is charged unless the object was made.
	Pay(item->buyPrice);
	OnClosePCPanel();
}

// ---- the cart's sums

// Shows the cart's sums. Call after every change of the cart or of the truck.
void UIController::UpdateCart() {
	// Counted from the rows each time, not carried along. This must come first, since
	// GetTotalRounds below reads itemsInCart.
	itemsInCart = 0;
	for (const BoxDataToSpawn& line : OrderLines(parentItemUnitPriceBar))
		itemsInCart = SaturatedSum(itemsInCart, line.count);
	const bool comesByTruck = itemsInCart > 0 && DeliveryTruckManager::instance;
	deliveryChargesCntnr->Activate(comesByTruck);
	directBuyDeliveryChargesCntnr->Activate(comesByTruck);

	const Truck truck;
	const float fill = truck.Fill(itemsInCart);
	// A truck that is exactly full keeps the normal colour: 20 of 20 is fine, 21 is overfull.
	const Colour colour = itemsInCart > truck.capacity ? overfull : cartFill;
	for (const Ref<Image>& bar : {deliveryTruckFillBar, directBuyDeliveryTruckFillBar}) {
		bar->fill = fill;
		bar->colour = colour;
		bar->Object()->Parent()->Activate(comesByTruck);
	}
	for (const Ref<Label>& text : {deliveryPercent, directBuyDeliveryPercent}) {
		ShowPlain(text, Percent(fill));
		text->colour = colour;
	}
	// Both charges are due for each trip. With 45 boxes, the largest truck for 20, 50 for delivery
	// and 10 for unloading, that is 3 * 60 = 180 on top of the goods.
	const int charges = SaturatedProduct(GetTotalRounds(truck.capacity), truck.Charges()), total = SaturatedSum(TotalBill(), charges);
	for (const Ref<Label>& text : {deliveryChargesPriceText, directBuyDeliveryChargesPriceText})
		ShowPlain(text, Format("$ {0}", charges));
	ShowPlain(totalBillPriceText, ToText(total));
	ShowPlain(directBuyTotalBillPriceText, Format("$ {0}", total));
}

// Returns how often the truck drives for the order: never for an empty cart, and once if the player has to choose a bigger truck first.
int UIController::GetTotalRounds(int limit) const {
	// Rounds up without fractions: for a limit of 20, 45 boxes give 64 / 20 = 3, 40 give 59 / 20 =
	// 2 and 0 give 19 / 20 = 0. The lower bound of 1 keeps any limit from dividing by zero.
	return Truck().isLargest ? (itemsInCart + std::max(1, limit) - 1) / std::max(1, limit) : std::min(itemsInCart, 1);
}

// ---- the checkout page

void UIController::DisplayCheckoutPanel() {
	// Relies on itemsInCart from the last UpdateCart, as none of these steps counts the boxes
	// again.
	checkOutPanel->Activate();
	UpdateCheckoutCartItems();
	UpdateTruckDropDown();
	UpdateCheckoutDeliveryTruck();
}

void UIController::UpdateCheckoutCartItems() {
	const int rows = parentItemUnitPriceBar->ChildCount();
	for (int i = 0; i < rows; i++) {
		const Ref<SceneObject> cartRow = parentItemUnitPriceBar->Child(i);
		if (!cartRow->IsActive())
			continue;
		// Checkout row i stands for cart row i. Rows from an earlier visit are filled again, and a
		// new one is made only where there is none.
		Ref<SceneObject> row = checkoutItemsCntnr->Child(i);
		if (!row)
			row = Spawn(checkOutItemBarRef, checkoutItemsCntnr);
		row->Activate();
		row->Find<CheckoutCartItemValues>()->SetCheckoutCartItemData(cartRow->Find<CartItemValues>());
	}
	// Rows left over from a longer cart are hidden and kept for later: after 5 rows, a cart of 3
	// hides rows 3 and 4.
	for (int i = rows; i < checkoutItemsCntnr->ChildCount(); i++)
		checkoutItemsCntnr->Child(i)->Deactivate();
}

// The options are the names of the trucks, and OnChangeTruck turns the chosen index back into a
// name. If the active truck is not among them, no option is chosen here.
void UIController::UpdateTruckDropDown() {
	const Ref<DeliveryTruckManager> trucks = DeliveryTruckManager::instance;
	const std::vector<std::string> names = trucks ? trucks->GetPurchasedTruckNames() : std::vector<std::string>();
	truckSelectionDropDown->SetOptions(names);
	if (trucks)
		if (const auto active = std::find(names.begin(), names.end(), trucks->ActiveTruck().truckname); active != names.end())
			truckSelectionDropDown->Set(int(active - names.begin()));
}

void UIController::UpdateCheckoutDeliveryTruck() {
	const Ref<DeliveryTruckManager> trucks = DeliveryTruckManager::instance;
	const Truck truck;
	const float fill = truck.Fill(itemsInCart);
	const bool isOverfull = itemsInCart > truck.capacity;
	const int trips = GetTotalRounds(truck.capacity);

	checkoutTruckFillBar->fill = fill;
	ShowPlain(checkoutDeliveryPercentage, Percent(fill));
	checkoutTruckFillBar->colour = checkoutDeliveryPercentage->colour = isOverfull ? overfull : checkoutFill;
	// The two charges are shown apart but add up to the total: 3 trips at 50 and 10 with goods for
	// 500 show 150, 30, 500 and 680.
	ShowPlain(checkoutDeliveryCharges, Format("$ {0}", trips * truck.deliveryCharges));
	ShowLocalized(checkoutTruckCapacity, Format("{0} boxes", truck.capacity));
	unloadingToggle->Set(truck.isUnloading);
	ShowPlain(checkoutUnloadingCharges, Format("$ {0}.00", trips * truck.unloadingCharges));
	savingToggle->Set(trucks && trucks->truckData->saveDeliverySettings);
	ShowPlain(checkOutCartPriceText, Format("$ {0}.00", TotalBill()));
	ShowPlain(checkOutTotalPriceText, Format("$ {0}.00", SaturatedSum(TotalBill(), trips * truck.Charges())));
	if (trucks)
		deliveryTruckImg->Show(trucks->ActiveTruck().deliveryTruckImage);
}

void UIController::OnChangeTruck(int index) {
	// The truck has to be set before the two updates, because each reads the active truck again.
	// An index outside the options makes at() throw.
	IfThere(DeliveryTruckManager::instance)->SetActiveTruck(truckSelectionDropDown->options.at(std::size_t(index)));
	UpdateCheckoutDeliveryTruck();
	UpdateCart();
}

void UIController::OnChangeAutoDelivery(bool isOn) {
	GameTutorialManager::instance->OnActionBtnPressed("Chck_Auto_Dlvry");
	if (DeliveryTruckManager::instance)
		DeliveryTruckUIManager::instance->UpdateAutoUnloading(isOn);
	// Unloading changes the price of a trip, so the checkout and the cart behind it are both shown
	// anew.
	UpdateCheckoutDeliveryTruck();
	UpdateCart();
}

void UIController::OnChangeDeliverySaving(bool isOn) {
	if (DeliveryTruckManager::instance)
		DeliveryTruckUIManager::instance->UpdateSettingSave(isOn);
	GameTutorialManager::instance->OnActionBtnPressed("Chck_Auto_Svng");
}

void UIController::OnCloseDeliveryCheckout() {
	checkOutPanel->Deactivate();
}

void UIController::PlaceChckoutDeliveryOrder() {
	GameTutorialManager::instance->OnActionBtnPressed("Chck_Cart_Btn");
	const Truck truck;
	if (itemsInCart < 1) {
		DisplayInstructions("Can't Order With Empty Cart!");
	} else if (itemsInCart > truck.capacity && !truck.isLargest) {
		DisplayInstructions("Select Bigger truck for delivery!");
	} else {
		ProcessCartPurchasing(true);
		Report("PrchsFrmChckout");
	}
}

// Charges the player and sends the order: by truck, or at once on a map without trucks.
void UIController::ProcessCartPurchasing(bool fromCheckoutPanel) {
	const Ref<GameManager> game = GameManager::instance;
	const Truck truck;
	// The same sum that UpdateCart shows as the total. Change both together, or the player pays
	// something other than what was shown.
	const int total = SaturatedSum(TotalBill(), SaturatedProduct(GetTotalRounds(truck.capacity), truck.Charges()));
	if (fromCheckoutPanel) {
		game->CallFireBase("BuyFrmChckOut");
		checkOutPanel->Deactivate();
	}
	// The first orders are never refused for money.
	if (PlayerDataManager::instance->playerData->Money() < total && May(Permission::RefuseDebts)) {
		// The rows and the bill are still untouched here, so the same order can be tried again.
		game->CallFireBase("NoCashForCart");
		EnableNoCashPanel();
		return;
	}

	pcClickPanel->Deactivate();
	DisplayInstructions("Items Will Be Delivered Shortly!");
	// Taken before OnPressRemoveAllItems below, which leaves no active row to read.
	const std::vector<BoxDataToSpawn> lines = OrderLines(parentItemUnitPriceBar);
	for (const BoxDataToSpawn& line : lines)
		game->CallFireBase(Format("ItemBuy_{0}_{1}_{2}", int(line.item->mainCatID), line.item->subCatId, line.item->itemID));
	if (const Ref<DeliveryTruckManager> trucks = DeliveryTruckManager::instance)
		trucks->PlaceDelivery(lines);
	else
		BoxManager::instance->StartSpawnBoxes(lines);
	Pay(total);
	game->CallFireBase("CartItemOrdered");
	OnPressRemoveAllItems();
	DisplayInstructions("Order Placed!"); // shown after the cart is emptied, which says "Follow Tutorial First!" during the first lessons
	GameTutorialManager::instance->OnWindowClosed(*pcClickPanel, true);
}
