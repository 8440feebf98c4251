#pragma once
#include "engine/core/Behaviour.h"

class Image;
class Label;

// The computer's page about the gas station's tank: what is in it, what filling it costs, and the next larger one.
class FuelPanel : public Behaviour {
public:
	Ref<Image> FIELD(tank);
	Ref<Label> FIELD(reserveText);
	Ref<Label> FIELD(fillText); // how much fuel a tap orders
	Ref<Label> FIELD(fillPriceText);
	Ref<Label> FIELD(priceText); // price of the next tank
	Ref<Label> FIELD(adsText);
	std::vector<Ref<SceneObject>> FIELD(upgradeWidgets); // hidden once the tank is the largest
	Ref<SceneObject> FIELD(largestText);                 // shown once the tank is the largest

	void OnEveryFrame() override;
	void OPERATION(UpgradeFuelTankBtnClicked)();
	void OPERATION(UpgradeFuelTankByAd)();
};
