/*
 * Paints the cafe's two screens, the recipe card at a cooking machine and the order panel at the
 * counter, and passes on the taps of their buttons. Callers hand in a recipe's index or a guest;
 * the recipe itself is looked up in CafeManager. Nothing here remembers which recipe is shown, so
 * callers keep track of that. Both leave buttons raise the same UIController event, and whoever is
 * subscribed to it does the leaving.
 */
#include "game/cafe/business/CafePanels.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/cafe/business/CafeManager.h"
#include "game/cafe/machines/BurgerMachine.h"
#include "game/cafe/service/CafeCustomer.h"
#include "game/cafe/service/CafeCustomerManager.h"
#include "game/shell/language/ShowLocalized.h"
#include "game/ui/UIController.h"

REGISTER(CafePanels)

void CafePanels::OnCreated() {
	instance = this;
	FindWidgets(*this);
}

// ---- the cooking machine

void CafePanels::EnableMachineInteractBtn(bool enable) {
	cafeMachineInteractBtn->Activate(enable);
}

void CafePanels::EnableCafeMachineLeaveBtn(bool enable) {
	cafeMachineLeaveBtn->Activate(enable);
}

void CafePanels::EnableTransparentImgOnMachine(bool enable) {
	transparentImgAtMachine->Object()->Activate(enable);
}

void CafePanels::CafeMachineInteractBtnClicked() {
	// The player may be at no machine, and then the tap does nothing.
	IfThere(CafeManager::instance->playerTriggerWithMachine)->SwitchToMachineCamera();
}

void CafePanels::CafeMachineLeaveBtnClicked() {
	UIController::instance->onLeaveCounter.Raise();
}

// Marks an ingredient on the card as placed or still missing.
static void TickOff(const Ref<SceneObject>& slot, bool isPlaced, Colour colour) {
	slot->Find<Image>()->colour = colour;
	IfThere(slot->Child("tick"))->Activate(isPlaced);
}

// Shows a picture for each ingredient of the recipe, and hides the other slots.
static void ShowIngredients(const Ref<SceneObject>& slots, const Recipe& recipe) {
	// Slot i belongs to ingredient i, counted from the bottom of the burger. With three
	// ingredients and five slots, slots 0 to 2 get pictures, and 3 and 4 are hidden. A card needs
	// at least as many slots as the longest recipe has ingredients.
	for (int i = 0; i < slots->ChildCount(); i++) {
		const bool isNeeded = i < int(recipe.requiredIngredients.size());
		slots->Child(i)->Activate(isNeeded);
		if (isNeeded) {
			slots->Child(i)->Find<Image>()->Show(CafeManager::instance->Of(recipe.requiredIngredients[std::size_t(i)]).itemSprite);
			// Slots are reused, so the tick and tint left by the recipe shown before must go.
			TickOff(slots->Child(i), false, {});
		}
	}
}

void CafePanels::ShowRecipeUI(int recipeIndex) {
	// RecipeOf throws on an index outside the menu, so the caller must deal with -1, "no order",
	// beforehand.
	const Recipe& recipe = CafeManager::instance->RecipeOf(recipeIndex);
	currentRecipeFinalProductSprite->Show(recipe.finalProductSprite);
	ShowIngredients(recipeOrderParent, recipe);
	currentRecipeUI->Activate();
}

void CafePanels::OnCorrectlyItemPlaced(int index) {
	TickOff(recipeOrderParent->Child(index), true, transparentProductColor);
}

void CafePanels::OnWrongRecipeResetPlacedProductUI() {
	for (const Ref<SceneObject>& slot : recipeOrderParent->Children())
		TickOff(slot, false, {});
}

void CafePanels::DisableCurrentRecipeUI() {
	currentRecipeUI->Deactivate();
}

void CafePanels::UpdateCafeMachineProgressText(bool enable, const std::string& progressText) {
	EnableCafeMachineProgressText(enable);
	ShowLocalized(cafeMachineProgressText, progressText);
}

void CafePanels::EnableCafeMachineProgressText(bool enable) {
	cafeMachineProgressTextParent->Activate(enable);
}

// ---- the order counter

void CafePanels::EnableCafeCashCounterUIPanel(bool enable) {
	cafeCashCounterPanel->Activate(enable);
}

void CafePanels::SetDataInCashCounterPanel(Ref<CafeCustomer> cus) {
	const Recipe& recipe = CafeManager::instance->RecipeOf(cus->recipeID);
	ShowPlain(cafeCustomerNameTxt, cus->customerName);
	ShowLocalized(cafeCounterRecipeNameTxt, recipe.recipeName);
	ShowLocalized(cafeCounterOrderTypeText, ToText(cus->cafeCustomerCategory));
	ShowPlain(cafeCounterOrderPriceText, ToText(recipe.productSellingPrice));
	// The reset hides the label's parent, so the parent has to be switched on again, or the price
	// would stay invisible.
	cafeCounterOrderPriceText->Object()->Parent()->Activate();
	cafeFinalProductImg->Show(recipe.finalProductSprite);
	cafeFinalProductImg->Object()->Activate();
	ShowIngredients(cafeCounterRecipeOrderParent, recipe);
	cafeCounterRecipeOrderParent->Activate();
}

void CafePanels::ResetDataInCafeCashCounterPanel() {
	for (const Ref<Label>& text : {cafeCustomerNameTxt, cafeCounterRecipeNameTxt, cafeCounterOrderTypeText, cafeCounterOrderPriceText})
		ShowPlain(text, "");
	cafeCounterOrderPriceText->Object()->Parent()->Deactivate();
	cafeFinalProductImg->Object()->Deactivate();
	cafeCounterRecipeOrderParent->Deactivate();
}

void CafePanels::AcceptCafeCustomerBtnClick() {
	CafeCustomerManager::instance->OnAcceptCustomerInQueue(true);
}

void CafePanels::RejectCafeCustomerBtnClick() {
	CafeCustomerManager::instance->OnRejectCustomerInQueue();
}

void CafePanels::LeaveCafeCashCounterUIPanelBtnClick() {
	UIController::instance->onLeaveCounter.Raise();
}
