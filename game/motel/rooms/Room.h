#pragma once
#include "engine/core/Behaviour.h"
#include "game/logistics/catalogue/CategoryName.h"

// Still to come: a room of the motel, which the player cleans, paints and furnishes.
class Room : public Behaviour {
public:
	Ref<SceneObject> placedItemParent;
	int inactiveCountofMopTrash = 0;
	void OnRemoveItem(CategoryName, int, int) {}
	void CheckRoomProgress(bool) {}
	void CheckIfTrashIsCleaned() {}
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
