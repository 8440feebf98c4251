/*
 * Starts a machine by a lever that the player taps or a worker pulls, after the machine itself has
 * agreed.
 */
#include "game/business/furniture/MachineSwitch.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/ui/Hud.h"

REGISTER(MachineSwitch)

void MachineSwitch::OnHoverItems() { OfferTap(Object(), hoverText); }
void MachineSwitch::OnInteract() {
	// Only the player's tap asks about the reservation; Pull doesn't, so the worker who holds it
	// can call Pull.
	const std::string refusal = IsReserved() ? occupiedText : machine->Find<SwitchedMachine>()->CheckStart();
	if (refusal.empty())
		Pull();
	else
		Say(refusal);
}

bool MachineSwitch::Pull() {
	const Ref<SwitchedMachine> started = machine->Find<SwitchedMachine>();
	if (leverState || !started->CheckStart().empty())
		return false;
	// Shown first, so that a machine that finishes at once can still switch the lever off.
	Show(true);
	started->StartMachine();
	return true;
}

void MachineSwitch::Show(bool on) {
	leverState = on;
	IfThere(Find<Animator>())->Set("AnimationState", on);
}
