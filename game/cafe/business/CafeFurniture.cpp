/*
 * Reserves chairs for guests and replaces the table's usual hover response with a warning while
 * one is taken. A chair is taken from GetFreeSpaceAtTable until ResetTablePoint clears its guest.
 */
#include "game/cafe/business/CafeFurniture.h"

#include "engine/core/Register.h"
#include "game/cafe/service/CafeCustomer.h"
#include "game/ui/Hud.h"

REGISTER(CafeFurniture)

int CafeFurniture::GetFreeSpaceAtTable(Ref<CafeCustomer> guest) {
	// While isObjectInteracting is set, the loop never runs, so the result is -1 even with free
	// chairs.
	for (std::size_t i = 0; i < cafeFurnitureProperties.size() && !isObjectInteracting; i++)
		if (!cafeFurnitureProperties[i].guest) {
			cafeFurnitureProperties[i].guest = guest;
			return int(i);
		}
	return -1;
}

std::string CafeFurniture::WhyBusy() const {
	const bool isInUse = std::ranges::any_of(cafeFurnitureProperties, [](const CafeFurnitureProperty& seat) { return bool(seat.guest); });
	return isInUse ? "Currently In Use" : "";
}

void CafeFurniture::OnHoverItems() {
	const std::string reason = WhyBusy();
	if (reason.empty()) {
		BusinessFurniture::OnHoverItems();
		return;
	}
	Warn(reason);
}
