#include "game/player/items/HangingItem.h"

#include "engine/core/Register.h"
#include "engine/physics/Physics.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemPlace.h"

#include <cmath>

REGISTER(HangingItem)

static constexpr float reach = 7, steep = 0.3f, gap = 0.04f;

// Returns the place on the wall at which the player looks.
std::optional<Pose> HangingItem::FindHolder(const std::vector<PlacementRayHitData>&) {
	const Ref<PlayerInteraction> player = PlayerInteraction::instance;
	const RayHit wall = CastRay(player->Object()->Position(), player->Object()->Rotation().Forward(), reach, player->placingLayer, Triggers::Ignore);
	const bool isFurniture = wall && (wall.object->FindAbove<ItemPickandPlace>() || wall.object->tag == "Bed"); // the room's old bed can't be picked up
	const bool isWall = wall && std::abs(wall.normal.y) < steep && !isFurniture && ItemPlaceAt(wall.point + wall.normal * gap, {});
	return isWall ? std::optional(Pose{wall.point + wall.normal * gap, Quat::Facing(wall.normal)}) : std::nullopt;
}
