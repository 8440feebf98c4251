#pragma once
#include "engine/core/Tween.h"
#include "game/catalogue/CategoryName.h"

#include <algorithm>
#include <string>
#include <vector>

// What businesses do with things and the places for them.

// Glides to a place and stays there, as large as the place says and carried along with it. Items do so in their own way, so
// that nobody takes them meanwhile.
Tween GlideInto(Ref<SceneObject> thing, Ref<SceneObject> place, float seconds);

void PutInto(Ref<SceneObject> thing, Ref<SceneObject> place); // at once
void KeepStill(Ref<SceneObject> thing); // it neither falls nor is touched any more

// A new object where the thing's model has that joint; none: it has no such joint.
Ref<SceneObject> PlaceOnJoint(Ref<SceneObject> thing, const std::string& joint, Ref<SceneObject> parent);

// Places for one thing each. A Slot has a slotTransform and a slotIndex, and tells whether it IsOccupied.
template<class Slot>
std::vector<Slot> SlotsOnJoints(Ref<SceneObject> thing, const std::string& joints) { // "c": on c1, c2 and so on
	std::vector<Slot> slots;
	while (const Ref<SceneObject> place = PlaceOnJoint(thing, joints + std::to_string(slots.size() + 1), thing)) {
		Slot slot;
		slot.slotTransform = place;
		slot.slotIndex = int(slots.size());
		slots.push_back(slot);
	}
	return slots;
}
template<class Slot>
int CountOccupied(const std::vector<Slot>& slots) {
	return int(std::ranges::count_if(slots, &Slot::IsOccupied));
}
template<class Slot>
Slot* FirstFree(std::vector<Slot>& slots) { // nullptr: all are occupied
	const auto free = std::ranges::find_if_not(slots, &Slot::IsOccupied);
	return free == slots.end() ? nullptr : &*free;
}

// Of trash and dust only the count is saved: so many children are gone.
void HideFirst(Ref<SceneObject> container, int count);

// What has to stand in a business before it can open, such as two tables of any kind, and what the player put there
// besides. Content lists the kinds; what stands there follows.
struct DynamicPlacedItems {
	CategoryName FIELD(mainCat) = CategoryName::Animal;
	int FIELD(subCatId) = 0;
	int FIELD(itemId) = -1; // -1: nothing yet
};
class PlacedItemSlots {
public:
	PlacedItemSlots() = default;
	explicit PlacedItemSlots(std::vector<DynamicPlacedItems> required) : slots(std::move(required)), mustPlacedItemsCount(slots.size()) {}

	void Add(CategoryName category, int subCategory, int item);
	void Remove(CategoryName category, int subCategory, int item);
	const DynamicPlacedItems* FirstEmpty() const; // nullptr: all are there
	std::vector<std::vector<DynamicPlacedItems>> Required() const; // those of one kind together

	std::vector<DynamicPlacedItems> slots; // the required ones first
	std::size_t mustPlacedItemsCount = 0;
};
