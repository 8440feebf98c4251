/*
 * Looks up the place at a spot through the trigger colliders on the area layer that a box there
 * meets.
 */
#include "game/player/items/ItemPlace.h"

#include "engine/core/Behaviour.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/shell/SceneMarks.h"

#include <limits>

Ref<ItemPlace> ItemPlaceAt(Vec3 centre, Vec3 size) {
	Ref<ItemPlace> found;
	float smallest = std::numeric_limits<float>::max();
	for (const Ref<Collider>& area : FindCollidersInBox(centre, size, {}, LayerBit(areaLayer))) {
		const Ref<ItemPlace> place = area->isTrigger ? area->Find<ItemPlace>() : none;
		const Vec3 room = area->WorldBounds().Size();
		// Compares floor area without height, so 4 by 5 (20) beats 20 by 30 (600); on a tie, the
		// first one found stays.
		if (place && room.x * room.z < smallest) {
			found = place;
			smallest = room.x * room.z;
		}
	}
	return found;
}
