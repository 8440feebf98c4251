#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/interaction/InteractableObjects.h"

class SellMachine;

// The sell machine's button. A tap on it with a crate in hand puts the crate into the machine.
class SellMachineInteractBtn : public Behaviour, public InteractableObjects {
public:
	Ref<SellMachine> sellMachineRef;
	bool isProcessing = false; // true from a press until the button can be pressed again

	void OnCreated() override;
	void OnHoverItems() override;
	bool IsCostly() const override { return true; }
	void OnInteract() override;
	void OnSellComplete() { isProcessing = false; }

protected:
	virtual std::string Offer() const;
	virtual void Press();
	void Sell(int multiplier);
	Routine AddDelayInInteract(float seconds); // lets the button be pressed again after so many seconds
};
