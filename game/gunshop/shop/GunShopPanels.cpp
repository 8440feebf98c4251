/*
 * Connects the gun shop's panels with the shop: the fields for its name, and the panel that sets
 * the price on a shelf. Both name fields go through TakeGunShopName, so they follow the same
 * rules. For prices, the slider holds the value being edited; buttons and slider only refresh the
 * texts, and nothing reaches the toys until the confirm button passes the price to the tag that
 * the shop manager remembers.
 */
#include "game/gunshop/shop/GunShopPanels.h"

#include "engine/core/Register.h"
#include "engine/data/Numbers.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/gunshop/shop/PriceTagOnRackShelf.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/app/Report.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

#include <cmath>

REGISTER(GunShopPanels)

void GunShopPanels::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

// ---- the shop's name

bool GunShopPanels::TakeGunShopName(Ref<Input> field) {
	// An empty name ends it here, before the game or the shop is changed, and the callers then
	// skip their report or lesson step.
	const std::string name = GunShopManager::instance->name.Read(field);
	if (name.empty())
		return false;
	GameController::instance->UpdateGunShopName(name);
	GunShopManager::instance->SetGunShopName(name);
	return true;
}

void GunShopPanels::OnUpdateGunShopName() {
	const Ref<Input> field = UIController::instance->gunShopNameField;
	if (!TakeGunShopName(field))
		return;
	initialGunShopRenameField->Set(field->value); // fills in the lesson's field, too, since the lesson may still ask for the name
	Report("GunShopRenamed");
}

void GunShopPanels::SetTutorialGunShopName() {
	if (!TakeGunShopName(initialGunShopRenameField))
		return;
	GameTutorialManager::instance->OnSubTaskComplete("GunShopName_T0", "GunShopName_S_T0");
}

// ---- the price of the toys on a shelf

void GunShopPanels::SetDataOnChangeRackPricePanel(Shared<GunShopitem> item) {
	if (const Ref<ItemDatabase> entry = GameManager::instance->GetItem(item->Key())) {
		changeRackPriceHoverPanelItemImg->Show(entry->itemSprite);
		// The store's price is for a whole box: a box of 12 bought for 50 gives about 4.17 per
		// toy. Without the casts, an integer division could drop the fraction.
		rackItemUnitCost = float(entry->buyPrice) / float(entry->itemquantity);
	}
	changeRackPriceHoverPanelSlider->Set(item->sellingPrice);
	// Needs the unit cost and the slider's value, so both are set before.
	ChangeProfitPriceTxt();
	ShowPriceTagPanel(true);
}

void GunShopPanels::ShowPriceTagPanel(bool show) {
	changeRackPriceHoverPanel->Activate(show);
}

void GunShopPanels::StepRackPrice(float step) {
	// The new price is read back from the slider, so the texts show what the slider really holds.
	changeRackPriceHoverPanelSlider->Set(changeRackPriceHoverPanelSlider->Value() + step);
	ChangeProfitPriceTxt();
}

void GunShopPanels::ChangeRackShelfPriceIncrementBtnClick() {
	StepRackPrice(1);
}

void GunShopPanels::ChangeRackShelfPriceDecrementBtnClick() {
	StepRackPrice(-1);
}

void GunShopPanels::OnChangeRackPriceSliderValueChanged(float) {
	ChangeProfitPriceTxt();
}

void GunShopPanels::ChangeRackShelfPriceConfirmBtnClick() {
	ShowPriceTagPanel(false);
	// The cast drops a fraction, so 7.9 becomes 7; shelves take whole prices.
	if (const Ref<GunShopManager> shop = GunShopManager::instance)
		IfThere(shop->currentlyHoverPriceTagOnRack)->SetChangePrice(int(changeRackPriceHoverPanelSlider->Value()));
}

void GunShopPanels::ChangeProfitPriceTxt() {
	const float price = changeRackPriceHoverPanelSlider->Value();
	ShowPlain(changeRackPriceHoverPanelSellPriceTxt, ToText(price));
	// Halves go to the even neighbour: at a unit cost of 5.5, a price of 8 shows 2 and a price of
	// 9 shows 4. The sign is dropped.
	ShowPlain(changeRackPriceHoverPanelProfitPriceTxt, ToText(std::abs(RoundHalfToEven(price - rackItemUnitCost))));
}
