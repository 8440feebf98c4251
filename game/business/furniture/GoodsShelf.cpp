/*
 * Keeps the places of one shelf and which of them are taken. InitializeShelf builds the places
 * from the joints of the rack's model; afterwards Occupy and Free change them and pass each change
 * on to the rack, so that its count matches its shelves. Picking up and selling are handed to the
 * rack, because a shelf can't be moved alone.
 */
#include "game/business/furniture/GoodsShelf.h"

#include "engine/core/Register.h"
#include "engine/ui/Widgets.h"
#include "game/business/furniture/GoodsRack.h"
#include "game/business/furniture/Places.h"
#include "game/shell/language/ShowLocalized.h"

#include <algorithm>
#include <cmath>

REGISTER(GoodsShelf)

int GoodsShelf::InitializeShelf(int index, Ref<GoodsRack> rack) {
	shelfIndex = index;
	containingRack = rack;
	shelfItemPlacers.clear();
	// The list keeps the order of `joints`, so a place's index is also its joint's index. A joint
	// that the model lacks still gets an entry, with no point.
	for (const std::string& joint : joints)
		shelfItemPlacers.push_back({PlaceOnJoint(rack->Object(), joint, Object()), none});
	return GetTotalSlots();
}

void GoodsShelf::PickItem() { containingRack->OnPickItem(); }
bool GoodsShelf::CanPickItem() { return containingRack->CanPickItem(); }
bool GoodsShelf::IsPlacedRight() { return containingRack->IsStanding(); }
void GoodsShelf::SellItem() { containingRack->SellItem(); }

// ---- its places

void GoodsShelf::Occupy(int place, Ref<SceneObject> unit) {
	// The place has to be free: a second call for the same one would count twice in the rack. An
	// index out of range throws.
	RackItemPlacers& placer = shelfItemPlacers.at(std::size_t(place));
	placer.isOccupied = true;
	placer.placedItemRef = unit;
	containingRack->UpdatePlacedItems(1);
}

bool GoodsShelf::Free(int place) {
	if (!HasPlace(place) || !shelfItemPlacers[std::size_t(place)].isOccupied)
		return false;
	RackItemPlacers& placer = shelfItemPlacers[std::size_t(place)];
	placer.isOccupied = false;
	placer.placedItemRef = none;
	containingRack->UpdatePlacedItems(-1);
	// Checked after the place is cleared, so OnEmptied runs when the last unit goes, and the
	// rack's count is already lowered.
	if (GetAvailableSlotCount() == GetTotalSlots())
		OnEmptied();
	return true;
}

void GoodsShelf::RemoveItemFromShelf(int place) {
	// Free clears the reference, so the unit has to be fetched before it.
	const Ref<SceneObject> unit = GetItemInPlace(place);
	if (Free(place))
		Destroy(unit);
}

int GoodsShelf::GetAvailableSlotCount() const { return GetTotalSlots() - int(std::ranges::count_if(shelfItemPlacers, &RackItemPlacers::isOccupied)); }

int GoodsShelf::GetEmptyPlacerPointIndex() const {
	// Gaps are filled first: with places 0 and 2 taken, this returns 1.
	const auto free = std::ranges::find_if_not(shelfItemPlacers, &RackItemPlacers::isOccupied);
	return free == shelfItemPlacers.end() ? -1 : int(free - shelfItemPlacers.begin());
}

int GoodsShelf::GetProductsPercentage() const {
	const int places = GetTotalSlots(), taken = places - GetAvailableSlotCount();
	// A half goes to the even number in the default rounding mode: 1 of 8 places is 12.5, which
	// gives 12.
	return places > 0 ? int(std::nearbyint(100.f * float(taken) / float(places))) : 0;
}

Ref<SceneObject> GoodsShelf::GetShelfItemPlacerPoint(int place) const { return HasPlace(place) ? shelfItemPlacers[std::size_t(place)].itemPlacerPoint : none; }
Ref<SceneObject> GoodsShelf::GetItemInPlace(int place) const { return HasPlace(place) ? shelfItemPlacers[std::size_t(place)].placedItemRef : none; }

void GoodsShelf::ShowPrice(float price) {
	if (shelfItemsPriceText)
		ShowPlain(shelfItemsPriceText, price > 0 ? "$" + FormatNumber("#####0.00", price) : "$00.00");
}
