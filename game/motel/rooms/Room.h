#pragma once
#include "engine/core/Behaviour.h"
#include "game/player/items/ItemPlace.h"

// Still to come: a room of the motel, which the player cleans, paints and furnishes.
class Room : public Behaviour, public ItemPlace {
public:
	Ref<SceneObject> placedItemParent;
	int inactiveCountofMopTrash = 0;
	Ref<SceneObject> ParentOfItems() override { return placedItemParent; }
	void OnPlaceItem(Ref<ItemPickandPlace>) override {}
	void OnRemoveItem(Ref<ItemPickandPlace>) override {}
	bool IsTrashPicked() const { return false; }
	void OnRemoveWood(int) {}
	void OnRemoveDust(int) {}
	void OnDirtyRoomTrashRemove() {}
	void OnDirtyRoomDustRemove() {}
	void OnRoomWallPaint() {}
	void OnRoomFloorPaint() {}
	void OnRoomCeilPaint() {}
	void OnWallPaint(int) {}
	void OnFloorPaint(int) {}
	void OnCeilPaint(int) {}
	void ResetRoom() {}
};
