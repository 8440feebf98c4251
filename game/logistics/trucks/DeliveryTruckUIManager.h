#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"

class Button;
class Image;
class Label;
class Toggle;

// Shows the wait for the next truck on the screen, and sells trucks on a page of the computer.
class DeliveryTruckUIManager : public Behaviour {
public:
	static inline Ref<DeliveryTruckUIManager> instance;

	Ref<SceneObject> FIELD(vehicleBtnsContentCntnr);
	Ref<SceneObject> FIELD(vehicleBtnRef);
	Ref<Label> FIELD(vehicleNameText);
	Ref<Label> FIELD(vehicleCapacityText);
	Ref<Label> FIELD(vehicleChargesText);
	Ref<Label> FIELD(vehicleUnloadingCharges);
	Ref<Label> FIELD(vehiclePriceText);
	Ref<Image> FIELD(purchaseBtnImg);
	Ref<Image> FIELD(vehicleDisplyImg);
	Ref<Toggle> FIELD(unloadToggle);
	Ref<Toggle> FIELD(saveSettingToggle);
	SpriteName FIELD(selectedBtnSprite);
	SpriteName FIELD(selectBtnSprite);
	SpriteName FIELD(purchaseBtnSprite);
	Ref<SceneObject> FIELD(deliveryCountPanel);
	Ref<Label> FIELD(nextDeliveryTimer);
	Ref<Button> FIELD(blitzButton);
	Ref<Button> FIELD(adButton);

	int currentVehicleIndex = -1;

	void OnCreated() override;
	void InitializeVehiclePanels();

	void OnDeliveryTabPressed(); // shows the truck that is in use
	void OnSelectVehicle(int index);
	void OPERATION(OnPurchaseVehiclePressed)(); // buys the shown truck, or uses it from now on if the player owns it
	void UpdateAutoUnloading(bool isOn);
	void UpdateSettingSave(bool isOn);

	void ShowCountdown(float secondsLeft, int blitzCount, bool canSkip); // secondsLeft 0: the truck arrives
	void EnableDeliveryCounterPanel(bool enable) { deliveryCountPanel->Activate(enable); }
	void OPERATION(OnClickBlitz)();
	void OPERATION(OnClickRV)();
};
