#pragma once
#include "game/player/items/PlacableItem.h"

// A picture: it hangs where the player looks at a wall of a room.
class HangingItem : public PlacableItem {
public:
	std::optional<Pose> FindHolder(const std::vector<PlacementRayHitData>&) override;
	bool NeedsHolder() const override { return true; }
};
