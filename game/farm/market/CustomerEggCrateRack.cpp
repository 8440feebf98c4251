/*
 * Admits egg crates to a market rack, with a stricter rule for the player than for workers. The
 * player's check runs the workers' check first and then also asks for a full crate.
 */
#include "game/farm/market/CustomerEggCrateRack.h"

#include "engine/core/Register.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/market/CustomerRackShelf.h"

REGISTER(CustomerEggCrateRack)

// Returns whether a restocker may put this kind here: only crates for hens' or ducks' eggs.
bool CustomerEggCrateRack::CanStockerPlaceItem(CategoryName category, int subCategoryId) {
	return category == CategoryName::Packaging && (subCategoryId == 0 || subCategoryId == 1);
}

bool CustomerEggCrateRack::CanRackAcceptItemType(CustomerItemType type) {
	// An empty list accepts at once, even when the rack isn't standing; the standing test counts
	// just for racks with a list.
	return customerAcceptItemTypes.empty() || (IsStanding() && CustomerRack::CanRackAcceptItemType(type));
}

std::string CustomerEggCrateRack::CanAcceptItemFromEmployee(Ref<SceneObject> item) {
	return !IsStanding() ? "Rack must be placed properly first" : !item->Find<EggCrate>() ? "This rack only accepts egg crates" : "";
}

std::string CustomerEggCrateRack::CanAcceptItem(Ref<SceneObject> item) {
	const std::string reason = CanAcceptItemFromEmployee(item);
	// The fill test must come second: an empty reason proves that the item has an EggCrate to ask.
	return reason.empty() && !item->Find<EggCrate>()->IsFull() ? "Fill Egg Crate First" : reason;
}
