/*
 * Connects the panels and buttons of the gun shop, the cafe, the motel and the gas station with
 * their managers. Button handlers check what they must and pass the work on, while the other
 * methods fill, show or hide widgets with what they are given. Some presses also complete a
 * tutorial step, after asking whether it is already done. GameController and GameTutorialManager
 * are used unchecked and must exist, while several of the business managers may be absent.
 */
#include "game/ui/UIController.h"

#include "engine/data/Numbers.h"
#include "engine/ui/Widgets.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/business/Recipe.h"
#include "game/cafe/service/CafeCustomer.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/gunshop/shop/GunShopManager.h"
#include "game/gunshop/shop/GunShopitem.h"
#include "game/logistics/catalogue/ItemDatabase.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/roadside/gas/GasStationManager.h"
#include "game/shell/PlayerDataManager.h"
#include "game/shell/app/GameController.h"
#include "game/shell/app/GameManager.h"
#include "game/shell/language/ShowLocalized.h"

#include <cmath>

static bool IsStepDone(const char* area, const char* task, const char* step) {
	return GameTutorialManager::instance->IsAreaTutorialComplete(area, task, step);
}

// ---- gun shop

void UIController::OnPressOpenGunShop() {
	const Ref<GameTutorialManager> tutorial = GameTutorialManager::instance;
	const Ref<GameController> game = GameController::instance;
	// The order of the cases matters: an unfinished tutorial blocks everything, and an open shop
	// is closed without asking whether it could open. Only a closed shop has to pass
	// CanOpenGunShop.
	if (!tutorial->IsAreaTutorialComplete("GunShop_ItemPlace")) {
		DisplayInstructions("Follow Tutorial Instructions!");
	} else if (game->gameData->gunShopOpenStatus) {
		// Picture 0 stands for closed and picture 1 for open.
		gunShopToggleImage->Show(toggleSprite.at(0));
		game->OnOpenGunShop(false);
		DisplayInstructions("Gun Shop Closed!");
		GameManager::instance->CallFireBase("GunShopClosed");
	} else if (const Ref<GunShopManager> shop = GunShopManager::instance; !shop || !shop->CanOpenGunShop()) {
		GameManager::instance->CallFireBase("GunShopNotReady");
	} else {
		gunShopToggleImage->Show(toggleSprite.at(1));
		game->OnOpenGunShop(true);
		DisplayInstructions("Gun Shop Opened!");
		GameManager::instance->CallFireBase("GunShopOpened");
		// Only the first opening completes this step; without the check, each later one would
		// report it and set the task again.
		if (!IsStepDone("Open_GunMarket", "GS_OpenGunMarket", "GunMarketToggle")) {
			// Mind the order of the arguments: the area comes last here, but first in
			// IsAreaTutorialComplete and SetSubTaskToComplete.
			tutorial->OnSubTaskComplete("GS_OpenGunMarket", "GunMarketToggle", "Open_GunMarket");
			tutorial->SetSubTaskToComplete("Open_GunMarket", "GS_OpenGunMarket", true);
		}
	}
}

// False when it is empty: then the old name stands there again.
bool UIController::TakeGunShopName(Ref<Input> field) {
	const Ref<GameController> game = GameController::instance;
	// Only a wholly empty text is refused; a single space passes as a name.
	if (field->value.empty()) {
		field->Set(game->gameData->gunShopName);
		DisplayInstructions("Must Be Given A Name!");
		return false;
	}
	game->UpdateGunShopName(field->value);
	return true;
}

void UIController::OnUpdateGunShopName() {
	if (TakeGunShopName(gunShopNameField))
		GameManager::instance->CallFireBase("GunShopRenamed");
}

void UIController::SetTutorialGunShopName() {
	if (!TakeGunShopName(initialGunShopRenameField))
		return;
	// The name was typed into another field. It is read back from the game data, so this one shows
	// it as it was stored.
	gunShopNameField->Set(GameController::instance->gameData->gunShopName);
	GameTutorialManager::instance->OnSubTaskComplete("GunShopName_T0", "GunShopName_S_T0");
}

void UIController::UpdateMotelNameField(const std::string& motelName) {
	gunShopNameField->Set(motelName);
}

// ---- the cafe's cooking machine

void UIController::EnableMachineInteractBtn(bool enable) {
	cafeMachineInteractBtn->Activate(enable);
}

void UIController::EnableCafeMachineLeaveBtn(bool enable) {
	cafeMachineLeaveBtn->Activate(enable);
}

void UIController::EnableTransparentImgOnMachine(bool enable) {
	transparentImgAtMachine->Object()->Activate(enable);
}

void UIController::CafeMachineInteractBtnClicked() {
	PlayButtonSound();
	// Stays on while the player is at the machine; CafeMachineLeaveBtnClicked turns it off.
	EnableTransparentImgOnMachine(true);
	IfThere(CafeManager::instance)->EnableCafeMachineCamera();
}

void UIController::CafeMachineLeaveBtnClicked() {
	// The button hides itself before the player leaves, so it has to be enabled again for the next
	// visit.
	EnableCafeMachineLeaveBtn(false);
	PlayButtonSound();
	EnableTransparentImgOnMachine(false);
	IfThere(CafeManager::instance)->LeaveMachine();
}

// One picture for each ingredient; slots that the recipe doesn't need are hidden.
static void ShowIngredients(const Ref<SceneObject>& slots, const Recipe& recipe) {
	// The slots set the limit. With four slots and three ingredients, slot 3 is hidden;
	// ingredients beyond the last slot aren't shown.
	for (int i = 0; i < slots->ChildCount(); i++) {
		const bool isNeeded = i < int(recipe.requiredIngredients.size());
		slots->Child(i)->Activate(isNeeded);
		if (isNeeded) {
			const Ref<Image> icon = slots->Child(i)->Find<Image>();
			icon->Show(recipe.requiredIngredients[std::size_t(i)].itemSprite);
			// Takes back the transparentProductColor that OnCorrectlyItemPlaced may have left on a
			// reused slot.
			icon->colour = {};
		}
	}
}

void UIController::ShowRecipeUI(int recipeIndex) {
	const Ref<CafeManager> cafe = CafeManager::instance;
	// The index must belong to a recipe, since `at` throws otherwise.
	const Recipe& recipe = cafe->allRecipes.at(std::size_t(recipeIndex));
	currentRecipeFinalProductSprite->Show(recipe.finalProductSprite);
	ShowIngredients(recipeOrderParent, recipe);
	currentRecipeUI->Activate();
}

void UIController::OnCorrectlyItemPlaced(int index) {
	// `index` is the ingredient's place in the recipe, which is also its slot, because
	// ShowIngredients fills the slots in that order.
	recipeOrderParent->Child(index)->Find<Image>()->colour = transparentProductColor;
}

void UIController::OnWrongRecipeResetPlacedProductUI() {
	// All marks go at once, so the recipe looks as if nothing had been placed. The slots
	// themselves stay visible.
	for (const Ref<Image>& icon : recipeOrderParent->FindAllOnChildren<Image>())
		icon->colour = {};
}

void UIController::DisableCurrentRecipeUI() {
	currentRecipeUI->Deactivate();
}

void UIController::UpdateCafeMachineProgressText(bool enable, const std::string& progressText) {
	EnableCafeMachineProgressText(enable);
	ShowLocalized(cafeMachineProgressText, progressText);
}

void UIController::EnableCafeMachineProgressText(bool enable) {
	cafeMachineProgressTextParent->Activate(enable);
}

// ---- the cafe's order counter

void UIController::EnableCafeCashCounterUIPanel(bool enable) {
	cafeCashCounterPanel->Activate(enable);
}

void UIController::SetDataInCashCounterPanel(Ref<CafeCustomer> cus) {
	const Ref<CafeManager> cafe = CafeManager::instance;
	// The customer must exist and have a valid recipe number, because neither is checked before
	// use.
	const Recipe& recipe = cafe->allRecipes.at(std::size_t(cus->recipeID));
	ShowPlain(cafeCustomerNameTxt, cus->customerName);
	ShowPlain(cafeCounterRecipeNameTxt, recipe.recipeName);
	ShowPlain(cafeCounterOrderTypeText, ToText(cus->cafeCustomerCategory));
	ShowPlain(cafeCounterOrderPriceText, ToText(recipe.productSellingPrice));
	cafeFinalProductImg->Show(recipe.finalProductSprite);
	cafeFinalProductImg->Object()->Activate();
	ShowIngredients(cafeCounterRecipeOrderParent, recipe);
	cafeCounterRecipeOrderParent->Activate();
	// Each of the two buttons turns itself off when it is pressed, so both are made usable again
	// for this customer.
	EnableCafeAcceptCustomerBtn(true);
	EnableCafeRejectCustomerBtn(true);
}

void UIController::ResetDataInCafeCashCounterPanel() {
	// Clears only what is shown of the order. Whether the two answer buttons can be used stays as
	// it was.
	for (const Ref<Label>& text : {cafeCustomerNameTxt, cafeCounterRecipeNameTxt, cafeCounterOrderTypeText, cafeCounterOrderPriceText})
		ShowPlain(text, "");
	cafeFinalProductImg->Object()->Deactivate();
	cafeCounterRecipeOrderParent->Deactivate();
}

void UIController::AcceptCafeCustomerBtnClick() {
	// Turned off before the customer is accepted, so a quick second press can't accept again.
	// SetDataInCashCounterPanel turns it back on.
	EnableCafeAcceptCustomerBtn(false);
	PlayButtonSound();
	IfThere(CafeCustomerManager::instance)->OnAcceptCustomerInQueue(true);
}

void UIController::RejectCafeCustomerBtnClick() {
	EnableCafeRejectCustomerBtn(false);
	PlayButtonSound();
	IfThere(CafeCustomerManager::instance)->OnRejectCustomerInQueue();
}

void UIController::EnableCafeAcceptCustomerBtn(bool enable) {
	cafeCashCounterIssueBtn->Find<Button>()->isUsable = enable;
}

void UIController::EnableCafeRejectCustomerBtn(bool enable) {
	cafeCashCounterRefuseBtn->Find<Button>()->isUsable = enable;
}

void UIController::LeaveCafeCashCounterUIPanelBtnClick() {
	PlayButtonSound();
	EnableCafeCashCounterUIPanel(false);
	IfThere(CafeManager::instance)->LeaveCashCounter();
}

// ---- motel rooms and guests

void UIController::EnableRoomStatsPanel(const std::string& roomNumber, int roomExpense, int roomRent) {
	roomStatsPanel->Activate();
	ShowLocalized(roomStatsHeading, Format("Room {0} Ready", roomNumber));
	ShowPlain(roomExpenseText, Format("${0}", roomExpense));
	ShowPlain(roomInitialRentText, Format("${0}", roomRent));
	// The money is read once, at the moment the panel opens, and doesn't follow later changes.
	ShowPlain(remainingCashText, Format("${0}", PlayerDataManager::instance->playerData->playerCoin));
}

void UIController::OnCloseRoomStatsPanel() {
	roomStatsPanel->Deactivate();
	// Closing this panel is itself a tutorial step, and the check keeps later rooms from reporting
	// it again.
	if (!GameTutorialManager::instance->IsAreaTutorialComplete("Room_1_Item", "R1Room_Ready"))
		GameTutorialManager::instance->OnSubTaskComplete("R1Room_Ready", "Room_Ready", "Room_1_Item");
}

void UIController::UpdateRoomRent(int) {}
void UIController::DisableRoomRentCntnr() {}

void UIController::UpdateCustomerRequest(const std::string& name, const std::string& stayTime) {
	customerRequestPanel->Activate();
	ShowPlain(customerName, name);
	ShowPlain(stayTimeTxt, stayTime);
}

void UIController::HideCustomerRequestPanel() {
	customerRequestPanel->Deactivate();
}

// ---- a price on the gun shop's racks

void UIController::SetDataOnChangeRackPricePanel(Shared<GunShopitem> item) {
	PlayButtonSound();
	// An item without a catalogue entry leaves the picture as it is, but its price is still set.
	if (const Ref<ItemDatabase> entry = GameManager::instance->GetItem(CategoryName(item->catId), item->subCatId, item->itemId))
		changeRackPriceHoverPanelItemImg->Show(entry->itemSprite);
	// The slider gets the price first, because ChangeProfitPriceTxt reads it from there.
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
	// The texts are read back from the slider and not from the sum, so they agree with the value
	// it holds after the step.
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
	// The price tag may be gone by the time of the press, and then nothing changes. The fraction
	// is cut off, not rounded: 12.9 becomes 12.
	if (const Ref<GunShopManager> shop = GunShopManager::instance)
		IfThere(shop->currentlyHoverPriceTagOnRack)->SetChangePrice(int(changeRackPriceHoverPanelSlider->Value()));
}

void UIController::ChangeProfitPriceTxt() {
	const float price = changeRackPriceHoverPanelSlider->Value();
	ShowPlain(changeRackPriceHoverPanelSellPriceTxt, ToText(price));
	// rackItemUnitCost must be set beforehand. Halves go to the even number, so 2.5 shows as 2 and
	// 3.5 as 4. The sign is dropped: at a cost of 12, a price of 8 shows 4, just like a price of
	// 16.
	ShowPlain(changeRackPriceHoverPanelProfitPriceTxt, ToText(std::abs(RoundHalfToEven(price - rackItemUnitCost))));
}

// ---- the gas station's tank

void UIController::UpgradeFuelTankBtnClicked() {
	const Ref<GasStationManager> station = GasStationManager::instance;
	// Has to come before the price is looked up, since after the last level there is no next entry
	// and `at` would throw.
	if (!station || station->IsMaxUpgradeCapacityReached())
		return;
	// This is the price of the level to be reached: at level 0, it is that of entry 1.
	const int price = station->fuelTankCapacityLevel.at(std::size_t(station->currentTankCapacityLevel + 1)).upgradePrice;
	// Having exactly the price is enough.
	if (PlayerDataManager::instance->playerData->playerCoin < price) {
		EnableNoCashPanel();
		return;
	}
	Pay(price);
	station->UpgradeFuelCapacity();
	DisplayInstructions("Fuel Tank Capacity Increased!");
}

void UIController::UpgradeFuelTankByAd() {
	// Neither the money nor the highest level is checked here; the station gets the request as it
	// is.
	IfThere(GasStationManager::instance)->UpgradeByAd();
}

void UIController::UpgradeFuelCapacityUI() {}
