/*
 * Holds what the kitchen's machines share: finding a container by ingredient, filling it from a
 * crate, and answering the player's look and tap. WhyNotFill and WhyBusy return a reason as text,
 * with "" for "go ahead", and hints and actions use the same reasons, so they agree. Cases not
 * handled here fall through to BusinessFurniture.
 */
#include "game/cafe/machines/CafeMachine.h"

#include "engine/core/Register.h"
#include "game/cafe/business/CafeMachineItemDeliveryRack.h"
#include "game/cafe/machines/CafeMachineContainer.h"
#include "game/player/items/ItemSavingProps.h"
#include "game/player/tools/HeldTool.h"
#include "game/ui/Hud.h"

REGISTER(CafeMachine)

int CafeMachine::Id() const {
	return itemsSavingProps->itemUniqueId;
}

Ref<CafeMachineContainer> CafeMachine::ContainerOf(IngredientType ingredient) const {
	for (const Ref<CafeMachineContainer>& container : machineContainers)
		if (container->ingredient == ingredient)
			return container;
	return none;
}

int CafeMachine::Stock(IngredientType ingredient) const {
	const Ref<CafeMachineContainer> container = ContainerOf(ingredient);
	// An ingredient without a container counts as a stock of 0, so callers needn't ask first
	// whether the machine uses it.
	return container ? container->Count() : 0;
}

// ---- filled from a crate

std::string CafeMachine::WhyNotFill(const CafeMachineItemDeliveryRack& crate) const {
	const Ref<CafeMachineContainer> container = ContainerOf(crate.Ingredient());
	if (!container || !container->takesCrates)
		return "This item cannot be placed in this machine.";
	if (!IsStanding())
		return "Cannot place item in the machine.";
	return container->IsFull() ? "Container Filled" : "";
}

void CafeMachine::PlaceRackItemsInMachineContainer(Ref<CafeMachineItemDeliveryRack> crate, bool byPlayer) {
	// Checked again here, because the hint only warns and doesn't stop a tap.
	if (const std::string reason = WhyNotFill(*crate); !reason.empty())
		Say(reason);
	else
		crate->Unload(ContainerOf(crate->Ingredient()), byPlayer);
}

// ---- hints and taps

void CafeMachine::OnHoverItems() {
	const Ref<CafeMachineItemDeliveryRack> crate = Held<CafeMachineItemDeliveryRack>();
	// An empty reason means either no crate or one that fits, so the crate is tested once more
	// below.
	const std::string reason = crate ? WhyNotFill(*crate) : "";
	// The first match wins, so a reservation hides all other hints. With the sell tool in hand and
	// finished food here, no hint of the base class appears.
	if (IsReserved())
		Warn(WhyBusy());
	else if (!reason.empty())
		Warn(reason);
	else if (crate)
		OfferTap(Object(), "Tap to Place Item in Machine", HoverInstructionType::Warning);
	else if (GameController::instance->AreHandsFree() && IsStanding())
		OfferUse();
	else if (!IsToolHeld(sellTool) || !HasProducts())
		BusinessFurniture::OnHoverItems();
}

void CafeMachine::OnInteract() {
	// Comes before the crate, so a busy machine can't be filled by the player either.
	if (const std::string reason = WhyBusy(); !reason.empty())
		Say(reason);
	else if (const Ref<CafeMachineItemDeliveryRack> crate = Held<CafeMachineItemDeliveryRack>())
		PlaceRackItemsInMachineContainer(crate, true);
	else
		BusinessFurniture::OnInteract();
}

void CafeMachine::OnSellItem() {
	if (HasProducts())
		Say("Cannot Sell A Machine With Undelivered Products!");
	else
		BusinessFurniture::OnSellItem();
}
