#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Colour.h"
#include "game/cafe/machines/CafeMachine.h"

class Label;
class Model;
class Particles;
class SoundSource;

// Cooks a full grate of patties at once. They leave it on a tray, for the burger machine.
class GrillMachine : public CafeMachine {
public:
	int FIELD(xpPerProduct) = 4;
	float FIELD(machineWorkingTime) = 20;
	float FIELD(placingProductDuration) = 0.5f;
	Ref<Label> FIELD(machineDisplayText);
	std::vector<Ref<Particles>> FIELD(smokeParticals);
	Ref<SoundSource> FIELD(sizzle);
	Ref<CafeMachineItemDeliveryRack> FIELD(grilledPattyRack);
	Colour FIELD(seared){0.72f, 0.62f, 0.52f}; // a raw patty, before it is turned over
	SoundName FIELD(startSound){"grill_on"};
	SoundName FIELD(turnSound){"patty_place"};
	SoundName FIELD(doneSound){"grill_done"};

	bool isWorking = false;

	CafeMachineCategory Category() const override;
	int Stock(IngredientType ingredient) const override; // patties that can still be cooked count as cooked
	bool HasCookedPatties() const;
	std::string WhyNotStart() const; // "": it can
	void OperateGrillMachine(bool byPlayer);
	Ref<CafeMachineItemDeliveryRack> TakePatties(); // all, on a tray; whoever takes it has it saved

protected:
	std::string WhyBusy() const override;
	bool HasProducts() const override { return HasCookedPatties(); }
	void OfferUse() override;
	void Use() override;

private:
	Routine Cook(bool byPlayer);
	Routine TurnOver();
	std::vector<Ref<Model>> PattiesOnGrate() const;
	void ShowWork(bool works);
};
