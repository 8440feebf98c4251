#pragma once
#include "engine/core/Tween.h"
#include "game/catalogue/CategoryName.h"

#include <algorithm>
#include <string>
#include <vector>

// Puts things into the places of furniture and machines.

// Moves the thing under the place, to its position, rotation and size. An item can't be taken on the way.
Tween GlideInto(Ref<SceneObject> thing, Ref<SceneObject> place, float seconds);

void PutInto(Ref<SceneObject> thing, Ref<SceneObject> place); // without a glide
void KeepStill(Ref<SceneObject> thing); // switches gravity and colliders off

// Returns a new object at that joint of the thing's model; none: there is no such joint.
Ref<SceneObject> PlaceOnJoint(Ref<SceneObject> thing, const std::string& joint, Ref<SceneObject> parent);

// Returns a slot for each joint with this name and a number. A Slot needs the fields slotTransform and slotIndex, and the function IsOccupied.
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

// Hides the first `count` children: of removed trash and dust, only the number is saved.
void HideFirst(Ref<SceneObject> container, int count);

// One piece of furniture that a business needs before it can open, such as a table of any kind, or an additional one that the player put there.
struct DynamicPlacedItems {
	CategoryName FIELD(mainCat) = CategoryName::Animal;
	int FIELD(subCatId) = 0;
	int FIELD(itemId) = -1; // -1: it is still missing
};
class PlacedItemSlots {
public:
	PlacedItemSlots() = default;
	explicit PlacedItemSlots(std::vector<DynamicPlacedItems> required) : slots(std::move(required)), mustPlacedItemsCount(slots.size()) {}

	void Add(CategoryName category, int subCategory, int item);
	void Remove(CategoryName category, int subCategory, int item);
	const DynamicPlacedItems* FirstEmpty() const; // nullptr: nothing is missing
	std::vector<std::vector<DynamicPlacedItems>> Required() const; // one list for each kind

	std::vector<DynamicPlacedItems> slots; // the required ones first
	std::size_t mustPlacedItemsCount = 0;
};
