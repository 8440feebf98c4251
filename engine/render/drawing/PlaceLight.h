#pragma once
#include "engine/render/Scenery.h"

#include <functional>

// Computes the light at a place besides sun and sky: that of the room around it and, in the dark, that of the lamps above it.
class PlaceLight {
public:
	struct Room { // a building that people can enter
		glm::mat4 toRoom;
		const DrawnModel* drawn;
		float floor;
	};
	struct Lamp { // outdoors
		glm::vec3 at, foot; // foot: the place on the ground below the lamp
		float reach;        // metres; radius of its light on the ground
		float share;        // dims its light spot where those of several lamps overlap
		bool isUnderRoof;   // such as at the gas station; the roof would cut off a halo
	};

	static constexpr float haloRadius = 1.1f; // metres
	void Find(const std::vector<Scenery::Thing>& things, float glow, const std::function<bool(glm::vec3 centre, float radius)>& isSeen);
	static constexpr float roomShare = 0.45f; // share of the room light that reaches things in the room
	float At(glm::vec3 place) const; // returns the light as a share of Look::roomLight
	float OfRoom(glm::vec3 place) const; // the same without lamps
	// Returns the lamp nearest to a place as shaders take it: x and z of its foot, 1 / its reach, and its light like At().
	glm::vec4 OfLamp(glm::vec3 place) const;
	const Room* RoomAround(glm::vec3 place) const;
	const std::vector<Lamp>& Lamps() const { return lamps; }

private:
	std::vector<Room> rooms;
	std::vector<Lamp> lamps; // only those whose light the camera sees
	float glow = 0;
};
