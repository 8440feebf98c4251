#include "game/ui/UIController.h"

#include "engine/data/Numbers.h"
#include "engine/ui/Widgets.h"
#include "game/catalogue/ItemDatabase.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/gunshop/shop/PriceTagOnRackShelf.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/progression/tutorial/Lesson.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"

#include <cmath>

// ---- its name

// False when it is empty: then the old name stands there again.
bool UIController::TakeGunShopName(Ref<Input> field) {
	const Ref<GameController> game = GameController::instance;
	if (field->value.empty()) {
		field->Set(game->gameData->gunShopName);
		DisplayInstructions("Must Be Given A Name!");
		return false;
	}
	game->UpdateGunShopName(field->value);
	IfThere(GunShopManager::instance)->SetGunShopName(field->value);
	return true;
}

void UIController::OnUpdateGunShopName() {
	if (TakeGunShopName(gunShopNameField))
		GameManager::instance->CallFireBase("GunShopRenamed");
}

void UIController::SetTutorialGunShopName() {
	if (!TakeGunShopName(initialGunShopRenameField))
		return;
	GameTutorialManager::instance->OnSubTaskComplete("GunShopName_T0", "GunShopName_S_T0");
}

// ---- a price on its racks

void UIController::SetDataOnChangeRackPricePanel(Shared<GunShopitem> item) {
	PlayButtonSound();
	if (const Ref<ItemDatabase> entry = GameManager::instance->GetItem(item->Key()))
		changeRackPriceHoverPanelItemImg->Show(entry->itemSprite);
	changeRackPriceHoverPanelSlider->Set(item->sellingPrice);
	ChangeProfitPriceTxt();
	ShowPriceTagPanel(true);
}

void UIController::ShowPriceTagPanel(bool show) {
	changeRackPriceHoverPanel->Activate(show);
}

void UIController::StepRackPrice(float step) {
	PlayButtonSound();
	changeRackPriceHoverPanelSlider->Set(changeRackPriceHoverPanelSlider->Value() + step);
	ChangeProfitPriceTxt();
}

void UIController::ChangeRackShelfPriceIncrementBtnClick() {
	StepRackPrice(1);
}

void UIController::ChangeRackShelfPriceDecrementBtnClick() {
	StepRackPrice(-1);
}

void UIController::OnChangeRackPriceSliderValueChanged(float) {
	ChangeProfitPriceTxt();
}

void UIController::ChangeRackShelfPriceConfirmBtnClick() {
	ShowPriceTagPanel(false);
	PlayButtonSound();
	if (const Ref<GunShopManager> shop = GunShopManager::instance)
		IfThere(shop->currentlyHoverPriceTagOnRack)->SetChangePrice(int(changeRackPriceHoverPanelSlider->Value()));
}

void UIController::ChangeProfitPriceTxt() {
	const float price = changeRackPriceHoverPanelSlider->Value();
	ShowPlain(changeRackPriceHoverPanelSellPriceTxt, ToText(price));
	ShowPlain(changeRackPriceHoverPanelProfitPriceTxt, ToText(std::abs(RoundHalfToEven(price - rackItemUnitCost))));
}
