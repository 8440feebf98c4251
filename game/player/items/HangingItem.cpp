#include "game/player/items/HangingItem.h"

#include "engine/core/Register.h"
#include "engine/physics/Physics.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/player/items/ItemPlace.h"

#include <cmath>

REGISTER(HangingItem)

static constexpr float reach = 7, steep = 0.3f, gap = 0.04f;

// Elsewhere it floats before him, in red.
void HangingItem::RepositionObject(const std::vector<PlacementRayHitData>& hits) {
	PlacableItem::RepositionObject(hits);
	const Ref<PlayerInteraction> player = PlayerInteraction::instance;
	const RayHit wall = CastRay(player->Object()->Position(), player->Object()->Rotation().Forward(), reach, player->placingLayer, Triggers::Ignore);
	const bool isWall = wall && std::abs(wall.normal.y) < steep && !wall.object->FindAbove<ItemPickandPlace>() && ItemPlaceAt(wall.point + wall.normal * gap, {});
	canPlaceObject = isWall && invalidTriggeredColliders.empty();
	if (isWall) {
		Object()->SetPosition(wall.point + wall.normal * gap);
		Object()->SetRotation(Quat::Facing(wall.normal));
	}
	UpdateItemVisibility(canPlaceObject);
}
