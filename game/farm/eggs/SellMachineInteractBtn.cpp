/*
 * Turns hovering and tapping on the button into placing a crate or selling, depending on whether
 * the player holds a crate. OnHoverItems() only announces what a tap would do, so OnInteract()
 * checks the conditions again before it acts. A held crate goes on to the machine's own
 * OnInteract(), while an empty-handed tap runs through Press() to Sell(). Derived classes can
 * change the offer and the press and still share the checks.
 */
#include "game/farm/eggs/SellMachineInteractBtn.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/eggs/SellMachine.h"
#include "game/ui/Hud.h"

REGISTER(SellMachineInteractBtn)

static constexpr float saleGuardSeconds = 1.5f;

void SellMachineInteractBtn::OnCreated() { sellMachineRef = Object()->FindAbove<SellMachine>(); }

void SellMachineInteractBtn::OnHoverItems() {
	const Ref<SellMachine> machine = sellMachineRef;
	if (const Ref<EggCrate> crate = ItemPickandPlace::Held<EggCrate>()) {
		if (!machine->CanAcceptCrate()) {
			Warn("Machine Is Full");
		} else if (crate->IsEmpty()) {
			Warn("Cannot Place Empty Crate");
		} else {
			OfferTap(Object(), Format("Tap To Place Crate ({0}/{1})", machine->GetOccupiedSlotsCount(), machine->GetAllSlots().size()));
			OfferAction(InteractType::Place);
		}
	} else if (!machine->IsProcessing()) {
		machine->IsOccupied() ? OfferTap(Object(), Offer()) : Hint("Place Egg Crate Here");
	}
	OfferOutline(Object());
}

std::string SellMachineInteractBtn::Offer() const {
	return Format("Tap To Sell {0} Eggs (${1})", sellMachineRef->GetTotalEggs(), FormatNumber("0.00", sellMachineRef->GetTotalPrice()));
}

void SellMachineInteractBtn::OnInteract() {
	if (isProcessing) {
		Say("Please wait...");
	} else if (const Ref<EggCrate> crate = ItemPickandPlace::Held<EggCrate>()) {
		if (!sellMachineRef->CanAcceptCrate())
			Say("Machine Is Full!");
		else if (crate->IsEmpty())
			Say("Cannot Place Empty Crate!");
		else
			sellMachineRef->OnInteract();
	} else if (!sellMachineRef->IsOccupied()) {
		Say("Place an egg crate first!");
	} else if (!sellMachineRef->IsBusy()) {
		// Set before Press(), because an override may reach Sell() only later, from a callback.
		// Until then, further taps get the waiting message.
		isProcessing = true;
		Press();
	}
}

void SellMachineInteractBtn::Press() { Sell(1); }

void SellMachineInteractBtn::Sell(int multiplier) {
	IfThere(Find<ClipPlayer>())->PlayOnce("press");
	sellMachineRef->OnSellBtnInteract(multiplier);
	// Not awaited, so Sell() returns at once and the button is released 1.5 seconds later, unless
	// OnSellComplete() releases it sooner.
	AddDelayInInteract(saleGuardSeconds);
}

Routine SellMachineInteractBtn::AddDelayInInteract(float seconds) {
	Await(RealSeconds(seconds));
	isProcessing = false;
}
