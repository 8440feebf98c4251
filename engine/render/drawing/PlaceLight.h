#pragma once
#include "engine/render/Scenery.h"

#include <functional>

// What lights a place besides sun and sky: the room that it is in, and in the dark the lamps above it.
class PlaceLight {
public:
	struct Room { // a building that people can enter
		glm::mat4 toRoom;
		const DrawnModel* drawn;
		float floor;
	};
	struct Lamp { // outdoors
		glm::vec3 at, foot; // on the ground below it
		float reach;        // of its light around the foot
		float share;        // of its light that arrives there: those side by side below a roof light the ground as one
	};

	void Find(const std::vector<Scenery::Thing>& things, float glow, const std::function<bool(glm::vec3 centre, float radius)>& isSeen);
	static constexpr float roomShare = 0.45f; // of a room's light that reaches what stands in it
	float At(glm::vec3 place) const; // as a share of Look::roomLight
	const Room* RoomAround(glm::vec3 place) const;
	const std::vector<Lamp>& Lamps() const { return lamps; }

private:
	std::vector<Room> rooms;
	std::vector<Lamp> lamps; // whose light can be seen
	float glow = 0;
};
