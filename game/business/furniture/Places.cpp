/*
 * Moves things into places, makes places from model joints, and keeps the list of furniture that a
 * business requires. In PlacedItemSlots the first mustPlacedItemsCount entries are the required
 * ones and stay in the list even when empty; additional pieces follow them and disappear when
 * removed.
 */
#include "game/business/furniture/Places.h"

#include "engine/core/SceneObject.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Model.h"
#include "game/player/items/ItemPickandPlace.h"

#include <algorithm>

Tween GlideInto(Ref<SceneObject> thing, Ref<SceneObject> place, float seconds) {
	if (const Ref<ItemPickandPlace> item = thing->Find<ItemPickandPlace>())
		return item->GlideTo(place, seconds);
	thing->PutUnder(place);
	// The three tweens run together and end at the place's own position, rotation and size. Only
	// the move is returned, so a caller that waits for it relies on the equal duration.
	TurnLocal(thing, {}, seconds).With(Ease::InOutSine);
	ScaleTo(thing, {1, 1, 1}, seconds).With(Ease::InOutSine);
	return MoveLocal(thing, {}, seconds).With(Ease::InOutSine);
}

void PutInto(Ref<SceneObject> thing, Ref<SceneObject> place) {
	thing->PutUnder(place, KeepPose::UnderParent);
	thing->SetLocalPosition({});
	thing->SetLocalRotation({});
	thing->SetLocalScale({1, 1, 1});
}

void KeepStill(Ref<SceneObject> thing) {
	if (const Ref<RigidBody> body = thing->Find<RigidBody>()) {
		body->isKinematic = true;
		body->hasGravity = false;
	}
	for (const Ref<Collider>& collider : thing->FindAllBelow<Collider>())
		collider->Disable();
}

Ref<SceneObject> PlaceOnJoint(Ref<SceneObject> thing, const std::string& joint, Ref<SceneObject> parent) {
	const Ref<Model> model = thing->Find<Model>();
	Pose pose;
	if (!model || !model->FindJoint(joint, pose))
		return none;
	// The pose comes from the thing's model, but the new object hangs under `parent`, which may be
	// another object, such as a shelf of the rack.
	const Ref<SceneObject> place = NewObject(joint, parent);
	place->SetPosition(pose.position);
	place->SetRotation(pose.rotation);
	return place;
}

void HideFirst(Ref<SceneObject> container, int count) {
	for (int i = 0; i < std::min(count, container->ChildCount()); i++)
		container->Child(i)->Deactivate();
}

void PlacedItemSlots::Add(CategoryName category, int subCategory, int item) {
	// A missing piece of this kind is filled in before the list grows, whichever item it is: any
	// table satisfies a required table.
	for (DynamicPlacedItems& slot : slots)
		if (slot.mainCat == category && slot.subCatId == subCategory && slot.itemId < 0) {
			slot.itemId = item;
			return;
		}
	slots.push_back({category, subCategory, item});
}

// Removes one piece of this kind. The last piece from the same page of the store takes over its entry, so that a required one is missing
// only when no other is left.
void PlacedItemSlots::Remove(CategoryName category, int subCategory, int item) {
	const auto isAlike = [&](const DynamicPlacedItems& slot) { return slot.mainCat == category && slot.subCatId == subCategory && slot.itemId >= 0; };
	const auto removed = std::ranges::find_if(slots, [&](const DynamicPlacedItems& slot) { return isAlike(slot) && slot.itemId == item; });
	if (removed == slots.end())
		return;
	// The search from the end finds at least `removed` itself. Example with two required entries:
	// items 5, 7 and an additional 9. Removing 5 moves 9 into its entry and erases the third,
	// leaving 9, 7. Removing 7 then finds itself as the last and leaves 9, -1, since index 1 is
	// below 2.
	const auto last = std::find_if(slots.rbegin(), slots.rend(), isAlike).base() - 1;
	removed->itemId = last->itemId;
	last->itemId = -1;
	if (last - slots.begin() >= std::ptrdiff_t(mustPlacedItemsCount))
		slots.erase(last);
}

std::vector<std::vector<DynamicPlacedItems>> PlacedItemSlots::Required() const {
	std::vector<std::vector<DynamicPlacedItems>> kinds;
	for (std::size_t i = 0; i < mustPlacedItemsCount; i++) {
		const DynamicPlacedItems& slot = slots[i];
		// Each list gets its first entry as soon as it is created, so alike[0] exists. Lists come
		// in the order in which their kinds first appear.
		const auto known = std::ranges::find_if(kinds, [&](const auto& alike) { return alike[0].mainCat == slot.mainCat && alike[0].subCatId == slot.subCatId; });
		(known == kinds.end() ? kinds.emplace_back() : *known).push_back(slot);
	}
	return kinds;
}

const DynamicPlacedItems* PlacedItemSlots::FirstEmpty() const {
	const auto empty = std::find_if(slots.begin(), slots.end(), [](const DynamicPlacedItems& slot) { return slot.itemId < 0; });
	// Points into `slots`, so it is valid only until Add or Remove changes the list.
	return empty == slots.end() ? nullptr : &*empty;
}
