/*
 * Declares the screen through which the kitchen and the counter show their state. OnCreated sets
 * the shared instance and binds the widget fields, so it has to run before any other method; the
 * rest switch these widgets, fill them or answer a tap.
 */
#pragma once
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"

class CafeCustomer;
class Image;
class Label;

// The cafe's screen: what is cooked at the machine, and what a guest orders at the counter.
class CafePanels : public Behaviour {
public:
	static inline Ref<CafePanels> instance;

	Ref<Image> FIELD(transparentImgAtMachine);
	Ref<Image> FIELD(currentRecipeFinalProductSprite);
	Ref<Image> FIELD(cafeFinalProductImg);
	Ref<SceneObject> FIELD(cafeMachineInteractBtn);
	Ref<SceneObject> FIELD(cafeMachineLeaveBtn);
	Ref<SceneObject> FIELD(cafeMachineProgressTextParent);
	Ref<SceneObject> FIELD(currentRecipeUI);
	// Child i is the slot for ingredient i of the recipe, so the order of the children matters.
	Ref<SceneObject> FIELD(recipeOrderParent);
	Ref<SceneObject> FIELD(cafeCashCounterPanel);
	Ref<SceneObject> FIELD(cafeCounterRecipeOrderParent);
	Ref<Label> FIELD(cafeMachineProgressText);
	Ref<Label> FIELD(cafeCustomerNameTxt);
	Ref<Label> FIELD(cafeCounterRecipeNameTxt);
	Ref<Label> FIELD(cafeCounterOrderTypeText);
	Ref<Label> FIELD(cafeCounterOrderPriceText);
	// Tint of an ingredient's picture once it is placed.
	Colour FIELD(transparentProductColor);

	void OnCreated() override;

	void EnableMachineInteractBtn(bool enable);
	void EnableCafeMachineLeaveBtn(bool enable);
	void OPERATION(CafeMachineInteractBtnClicked)();
	void OPERATION(CafeMachineLeaveBtnClicked)();
	void EnableTransparentImgOnMachine(bool enable);
	void ShowRecipeUI(int recipeIndex);
	// The index is a position in the recipe, not an IngredientType.
	void OnCorrectlyItemPlaced(int index);
	void OnWrongRecipeResetPlacedProductUI();
	void DisableCurrentRecipeUI();
	// The text is set even if `enable` is false; it just isn't visible then.
	void UpdateCafeMachineProgressText(bool enable, const std::string& progressText);
	void EnableCafeMachineProgressText(bool enable);
	void EnableCafeCashCounterUIPanel(bool enable);
	void SetDataInCashCounterPanel(Ref<CafeCustomer> cus);
	void ResetDataInCafeCashCounterPanel();
	void OPERATION(AcceptCafeCustomerBtnClick)();
	void OPERATION(RejectCafeCustomerBtnClick)();
	void OPERATION(LeaveCafeCashCounterUIPanelBtnClick)();
};
