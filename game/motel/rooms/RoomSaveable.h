#pragma once
#include "game/business/Business.h"

struct IndicatorPlacedItemsIdexes {
	std::vector<int> FIELD(placedItemIds);
};

// A saved motel room. Older games have a file for each room, without the fields from `state` on. Items and paints are catalogue
// ids, -1: none.
struct RoomSaveable : Record {
	bool FIELD(isDoorWoodCleaned) = false;
	bool FIELD(isMopTrashCleaned) = false;
	bool FIELD(isDustBinTrashCleaned) = false;
	bool FIELD(isRoomReady) = false;
	bool FIELD(specificRoomReadyOnce) = false;
	bool FIELD(roomReadyOnce) = false;
	int FIELD(roomTime) = 0;
	bool FIELD(isRoomOccupied) = false;
	bool FIELD(isRoomPurchased) = false;
	int FIELD(customerIndex) = -1;
	int FIELD(vehicleIndex) = -1;
	int FIELD(parkingIndex) = -1;
	int FIELD(roomStatus) = 0;
	float FIELD(remOccupiedTime) = -1;
	std::vector<int> FIELD(placedItemsIds);
	std::vector<int> FIELD(ceilingTextureIds);
	std::vector<int> FIELD(floorTextureIds);
	std::vector<int> FIELD(wallTextureIds);
	std::vector<IndicatorPlacedItemsIdexes> FIELD(indicatorPlacedItems);
	int FIELD(totalAdsWatchedForRoomUnlock) = 0;
	Shared<BusinessRecord> FIELD(state);
	int FIELD(dirtyTrashCount) = 0; // pieces of trash that a guest left and nobody has removed yet
	int FIELD(dirtyDustCount) = 0;
	bool FIELD(isServedToContestCustomer) = false; // the last guest came for the contest; false again once the room is clean
};
