/*
 * Lets the player take finished products by tapping the spot where they lie. Hovering only shows
 * what a tap would do; the tap itself empties the hand of tools and leaves the rest to the
 * machine.
 */
#include "game/cafe/machines/FinalProductInteraction.h"

#include "engine/core/Register.h"
#include "game/cafe/machines/CafeMachine.h"
#include "game/shell/app/GameController.h"
#include "game/ui/UIController.h"

REGISTER(FinalProductInteraction)

static bool CanCarryMore() { return !GameController::instance->currentPicketItem && !GameController::instance->IsMountedOnTrolley(); }

void FinalProductInteraction::OnHoverItems() {
	if (!CanCarryMore() || !cafeMachine->WhyNotPick().empty())
		return;
	if (GameController::instance->currentPickedTool)
		Hint("Pick Order With An Empty Hand", HoverInstructionType::Unknown);
	else if (cafeMachine->HasProducts())
		OfferTap(Object(), "Tap To Pick Order");
	else
		Warn("First Prepare Order");
}

void FinalProductInteraction::OnInteract() {
	// The machine's refusal comes before the look at the hands, so a player who carries something
	// still hears the reason, while full hands alone end the tap silently.
	if (const std::string reason = cafeMachine->WhyNotPick(); !reason.empty())
		Say(reason);
	else if (!CanCarryMore())
		return;
	else if (!cafeMachine->HasProducts())
		Say("No Order Is Ready");
	else {
		UIController::instance->OnPressDeactivateAllToolsButton(); // the hand takes the product instead
		cafeMachine->PickFinalProduct();
	}
}
