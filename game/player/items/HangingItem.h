#pragma once
#include "game/player/items/PlacableItem.h"

// A picture: it hangs where the player looks at a wall of a room.
class HangingItem : public PlacableItem {
public:
	void RepositionObject(const std::vector<PlacementRayHitData>& hits) override;
};
