/*
 * Runs a store card from filling it in to putting its boxes into the cart. SetItemUI has to come
 * first, since it finds the widgets and stores the item that the price, quantity and button code
 * read. The quantity handlers change selectedUnits and redraw; the add button either buys at once
 * or adds units to the card's cart row. totalBill is shared by all cards, while cartUnitCount and
 * cartItemBar belong to one card.
 */
#include "game/logistics/store/StoreItemCards.h"

#include "engine/core/Register.h"
#include "engine/data/Numbers.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/AnimalItemData.h"
#include "game/catalogue/GoodsItemData.h"
#include "game/logistics/store/CartItemValues.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/Permissions.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(StoreItemUIBase)
REGISTER(StoreItemUIAnimal)
REGISTER(StoreItemUIFood)
REGISTER(StoreItemUIFurniture)
REGISTER(StoreItemUIMachine)
REGISTER(StoreItemUIPackaging)

void StoreItemUIBase::OnFirstFrame() {
	ShowLocalized(totalPrice, itemPrice->text); // translated, since the price of a free gun part is the word "Free"
}

static const char* ActionText() {
	return GameManager::instance->selectedDeliveryMode != 0 ? "Buy" : "Add To Cart";
}

void StoreItemUIBase::SetItemUI(Ref<ItemDatabase> item, int index) {
	FindWidgets(*this); // not in OnCreated, which runs only once the card's page is shown
	itemData = item;
	indexInParentList = index;
	selectedUnits = 1;
	ShowLocalized(itemName, item->itemName);
	ShowPlain(itemPrice, ToText(item->buyPrice));
	itemImage->Show(item->itemSprite);
	ShowPlain(quantaityText, ToText(item->itemquantity));
	UpdateQuantityUI();
	CalculateTotalPriceAdd();
	addToCartButton->Find<Button>()->onPress.Subscribe({this, [this] { OnAddToCartBtnPress(); }});

	reqLevel = GameManager::instance->PageOf(item->mainCatID, item->subCatId).reqLevel;
	ShowLocalized(reqLevelText, Format("Unlock At Level {0}", reqLevel));
	UpdateItemUI();
	if (May(Permission::UseCart))
		IfThere(Find<Button>())->Disable();
	// Comes last, so that the card's own class finds its widgets and itemData ready.
	OnInitSpecific();
}

void StoreItemUIBase::UpdateItemUI() {
	ShowLocalized(addToCartButton->Child("label")->Find<Label>(), ActionText());
	// With reqLevel 5, the lock shows at level 4 and is gone at level 5.
	lockImage->Activate(PlayerDataManager::instance->playerData->playerLevel < reqLevel);
}

void StoreItemUIBase::OnAddToCartBtnPress() {
	const Ref<UIController> screen = UIController::instance;
	// Told before the cart limit is checked, so a press that adds nothing still counts for the
	// tutorial.
	GameTutorialManager::instance->OnActionBtnPressed(Format("{0}_{1}_{2}", itemData->mainCatID, itemData->subCatId, indexInParentList));
	if (GameManager::instance->selectedDeliveryMode == 1) {
		screen->OnPurchaseItem(itemData);
		return;
	}
	// A row that exists but is inactive counts as none, and a new one is spawned below.
	const bool hasRow = cartItemBar && cartItemBar->IsActive();
	// Cuts the units to what the row can still hold: with mostUnits - 2 in the row and 5 selected,
	// 2 are added. A full row gives 0, and the press ends here.
	const int units = std::min(selectedUnits, CartItemValues::mostUnits - (hasRow ? cartItemBar->Find<CartItemValues>()->itemCount : 0));
	if (units < 1)
		return;
	cartUnitCount += units;
	if (hasRow) {
		cartItemBar->Find<CartItemValues>()->UpdateCartItemData(this, units);
	} else {
		screen->AdjustParentHeight(1);
		cartItemBar = Spawn(screen->itemPriceUnitBar, screen->parentItemUnitPriceBar);
		cartItemBar->Activate();
		cartItemBar->Find<CartItemValues>()->SetCartItemData(this, itemData, units);
	}
	// Charges the units really added, not selectedUnits. The sum stops at its limit and doesn't
	// wrap around.
	totalBill = SaturatedSum(totalBill, SaturatedProduct(units, itemData->buyPrice));
	screen->UpdateCart();
}

void StoreItemUIBase::IncrementQuantity() {
	if (selectedUnits < CartItemValues::mostUnits)
		selectedUnits++;
	UpdateQuantityUI();
	CalculateTotalPriceAdd();
}

void StoreItemUIBase::DecrementQuantity() {
	if (selectedUnits > 1)
		selectedUnits--;
	UpdateQuantityUI();
	CalculateTotalPriceAdd();
}

void StoreItemUIBase::CalculateTotalPriceAdd() {
	ShowPlain(totalPrice, ToText(SaturatedProduct(selectedUnits, itemData->buyPrice)));
}

void StoreItemUIBase::UpdateQuantityUI() {
	ShowPlain(itemQuantaity, ToText(selectedUnits));
}

void StoreItemUIBase::ResetValuesOnRemove() {
	cartUnitCount = 0;
}

// ---- what only cards of one kind show

void StoreItemUIAnimal::OnInitSpecific() {
	animalItemData = itemData.As<AnimalItemData>();
	// A missing animal, another kind of production or missing egg data all end in the branch that
	// blanks heading and value.
	const Shared<EggProductionData> eggs = animalItemData ? animalItemData->productions.As<EggProductionData>() : none;
	if (eggs && eggs->eggData) {
		ShowLocalized(eggTypeTxt, eggs->eggData->eggName);
	} else {
		ShowPlain(eggTypeTxt, "");
		ShowPlain(eggTypeHeadingTxt, "");
	}
}

void StoreItemUIFood::OnInitSpecific() { foodItemData = itemData.As<FoodItemData>(); }
void StoreItemUIFurniture::OnInitSpecific() { furnitureItemData = itemData.As<FurnitureItemData>(); }
void StoreItemUIMachine::OnInitSpecific() { machineItemData = itemData.As<MachineItemData>(); }
void StoreItemUIPackaging::OnInitSpecific() { packagingItemData = itemData.As<PackagingItemData>(); }
