#pragma once
#include "game/FutureManager.h"
#include "game/motel/rooms/Room.h"

// Still to come: all the motel's rooms.
class RoomManager : public FutureManager<RoomManager> {
public:
	std::vector<Ref<Room>> rooms;
	int currentRoomNumber = -1; // in which the player stands
	Ref<Room> GetRoom(int index) const { return index >= 0 && index < int(rooms.size()) ? rooms[std::size_t(index)] : none; }
	bool OnPurchaseRoom(int) { return false; }
	void OnOpenDoor(int) {}
	void SetWallItemId(int, int, int) {}
	void SetFloorItemId(int, int, int) {}
	void SetCeilingItemId(int, int, int) {}
	void OnRemoveItemFromRoom(int, int) {}
	void EnablePlacableItemIndicater(int, int, bool) {}
};
