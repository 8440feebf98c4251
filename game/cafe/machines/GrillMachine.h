#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Colour.h"
#include "game/business/furniture/MachineSwitch.h"
#include "game/cafe/machines/CafeMachine.h"

class Label;
class Model;
class Particles;
class SoundSource;

// Cooks a full grate of patties at once, when its switch is pressed. They leave it on trays of six, for the burger machine.
class GrillMachine : public CafeMachine, public SwitchedMachine {
public:
	int FIELD(xpPerProduct) = 4;
	float FIELD(machineWorkingTime) = 20;
	float FIELD(placingProductDuration) = 0.5f;
	Ref<MachineSwitch> FIELD(controlSwitch);
	Ref<Label> FIELD(machineDisplayText);
	std::vector<Ref<Particles>> FIELD(smokeParticals);
	Ref<SoundSource> FIELD(sizzle);
	Ref<CafeMachineItemDeliveryRack> FIELD(grilledPattyRack);
	Colour FIELD(seared){0.72f, 0.62f, 0.52f}; // colour of a raw patty before it is turned over
	SoundName FIELD(startSound){"grill_on"};
	SoundName FIELD(turnSound){"patty_place"};
	SoundName FIELD(doneSound){"grill_done"};

	CafeMachineCategory Category() const override;
	int Stock(IngredientType ingredient) const override; // a full grate of raw patties counts as cooked, too
	std::string CheckStart() const override;
	void StartMachine() override { Cook(); }
	bool HasProducts() const override;
	bool HasCookedPatties() const;                  // enough for a tray
	Ref<CafeMachineItemDeliveryRack> TakePatties(); // returns a new tray of patties; the caller adds it to the saved items
	std::string WhyNotPick() const override;
	void PickFinalProduct() override;

protected:
	std::string WhyBusy() const override;
	void OfferUse() override;

private:
	Routine Cook();
	Routine TurnOver();
	std::vector<Ref<Model>> PattiesOnGrate() const;
	void ShowWork(bool works);
};
