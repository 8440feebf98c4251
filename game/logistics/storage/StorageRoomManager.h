#pragma once
#include "game/FutureManager.h"

// Still to come: the storage room and its racks for boxes.
class StorageRoomManager : public FutureManager<StorageRoomManager> {
public:
	Routine InitializeStorageRoom() { co_return; }
	bool OnPurchaseStorageRoom() { return false; }
	void OpenStorageDoor() {}
	void RemoveRackPlacedItem(int, int, Ref<SceneObject>) {}
};
