#pragma once
#include "engine/core/Behaviour.h"

class Image;
class Input;
class Label;
class Slider;
struct GunShopitem;

// The gun shop's panels: its name, and the price of what stands on a shelf.
class GunShopPanels : public Behaviour {
public:
	static inline Ref<GunShopPanels> instance;

	Ref<Input> FIELD(initialGunShopRenameField);
	Ref<SceneObject> FIELD(changeRackPriceHoverPanel);
	Ref<Image> FIELD(changeRackPriceHoverPanelItemImg);
	Ref<Label> FIELD(changeRackPriceHoverPanelSellPriceTxt);
	Ref<Label> FIELD(changeRackPriceHoverPanelProfitPriceTxt);
	Ref<Slider> FIELD(changeRackPriceHoverPanelSlider);

	void OnCreated() override;

	void OPERATION(OnUpdateGunShopName)();
	void OPERATION(SetTutorialGunShopName)();

	void SetDataOnChangeRackPricePanel(Shared<GunShopitem> item);
	void OPERATION(ShowPriceTagPanel)(bool show);
	void OPERATION(ChangeRackShelfPriceIncrementBtnClick)();
	void OPERATION(ChangeRackShelfPriceDecrementBtnClick)();
	void OPERATION(OnChangeRackPriceSliderValueChanged)(float value);
	void OPERATION(ChangeRackShelfPriceConfirmBtnClick)();
	void ChangeProfitPriceTxt();

private:
	bool TakeGunShopName(Ref<Input> field); // false: it is empty
	void StepRackPrice(float step);

	float rackItemUnitCost = 0; // the store's price of one toy of the kind on the shelf
};
