/*
 * Lets other code call the motel and the supermarket while nothing happens there: actions have
 * empty bodies, and questions answer false or none. Callers must therefore cope with a missing
 * object and a refused purchase. CleanerManager is also declared in
 * game/motel/guests/CleanerManager.h, so one source file can't include both headers.
 */
#pragma once
#include "game/FutureManager.h"
#include "game/logistics/catalogue/CategoryName.h"

// The motel and the supermarket of the beach, as other rooms call them.

class Room : public Behaviour {
public:
	Ref<SceneObject> placedItemParent;
	// No method of this class changes the count.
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
class RoomManager : public FutureManager<RoomManager> {
public:
	std::vector<Ref<Room>> rooms;
	int currentRoomNumber = -1; // in which the player stands
	// The starting value -1 of currentRoomNumber, like any index outside the list, gives none
	// instead of reading past the end.
	Ref<Room> GetRoom(int index) const { return index >= 0 && index < int(rooms.size()) ? rooms[std::size_t(index)] : none; }
	bool OnPurchaseRoom(int) { return false; }
	void OnOpenDoor(int) {}
	void SetWallItemId(int, int, int) {}
	void SetFloorItemId(int, int, int) {}
	void SetCeilingItemId(int, int, int) {}
	void OnRemoveItemFromRoom(int, int) {}
	void EnablePlacableItemIndicater(int, int, bool) {}
};
class SuperStoreManager : public FutureManager<SuperStoreManager> {
public:
	// The co_return makes this a coroutine, so callers can await it; it ends without waiting for
	// anything.
	Routine InitializeStoreData() { co_return; }
	bool OnPurchaseSuperStore() { return false; }
	void OpenMarketDoors() {}
	void OnRemoveStoreWood() {}
	// Virtual, so a derived class can answer with a real rack.
	virtual Ref<SceneObject> GetRackById(const std::vector<std::string>&, bool) const { return none; }
};
class ReceptionUIManager : public FutureManager<ReceptionUIManager> {
public:
	virtual Ref<SceneObject> GetRoomButton(int) const { return none; }
};
class CleanerManager : public FutureManager<CleanerManager> {
public:
	void EnableAllCleanersUponRequiredLevelReached() {}
	void EnableClanersRV() {}
};
class SecurityGuardManager : public FutureManager<SecurityGuardManager> {
public:
	void EnableAllSceuritysUponRequiredLevelReached() {}
	void EnableSecurityGuardsRV() {}
};
