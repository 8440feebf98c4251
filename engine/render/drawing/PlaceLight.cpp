#include "engine/render/drawing/PlaceLight.h"

#include "engine/render/drawing/DrawnModels.h"

#include <algorithm>

static constexpr float roomEdge = 0.4f;    // metres from walls and doors inwards over which the room light grows to its full strength
static constexpr float lampSpread = 1.35f; // radius of a lamp's light on the ground, as a multiple of its height

using glm::vec3;

// Returns how far a place lies inside the room, on each axis in metres of the model. Less than 0: outside.
static vec3 Inwards(const PlaceLight::Room& room, vec3 place) {
	const vec3 at = vec3(room.toRoom * glm::vec4(place, 1));
	return min(at - room.drawn->room.low, room.drawn->room.high - at);
}

// Returns how much of a lamp's light arrives at a place: 1 below the lamp, 0 beyond its reach.
static float LightOf(const PlaceLight::Lamp& lamp, vec3 place) {
	const glm::vec2 away = glm::vec2(place.x - lamp.foot.x, place.z - lamp.foot.z) / lamp.reach;
	return std::max(1 - dot(away, away), 0.f);
}

void PlaceLight::Find(const std::vector<Scenery::Thing>& things, float newGlow, const std::function<bool(vec3 centre, float radius)>& isSeen) {
	rooms.clear();
	lamps.clear();
	glow = newGlow;
	for (const Scenery::Thing& thing : things)
		if (thing.drawn && thing.drawn->isRoom)
			rooms.push_back({inverse(thing.world), thing.drawn, thing.world[3].y + thing.drawn->room.low.y * thing.scale});
	if (glow <= 0)
		return;
	for (const Scenery::Thing& thing : things) {
		if (!thing.drawn)
			continue;
		for (const vec3 place : thing.drawn->lamps) {
			const vec3 at = vec3(thing.world * glm::vec4(place, 1)), foot = vec3(thing.world * glm::vec4(place.x, 0, place.z, 1));
			const float top = thing.drawn->centre.y + thing.drawn->half.y;
			if (!RoomAround(at))
				lamps.push_back({at, foot, (at.y - foot.y) * lampSpread, 1, top > place.y + haloRadius});
		}
	}
	for (Lamp& lamp : lamps) {
		float all = 0;
		for (const Lamp& other : lamps)
			all += LightOf(other, lamp.foot) * LightOf(other, lamp.foot);
		lamp.share = 1 / all;
	}
	std::erase_if(lamps, [&](const Lamp& lamp) { return !isSeen(lamp.foot, lamp.reach); });
}

const PlaceLight::Room* PlaceLight::RoomAround(vec3 place) const {
	const auto room = std::ranges::find_if(rooms, [&](const Room& one) { return all(greaterThan(Inwards(one, place), vec3(0))); });
	return room == rooms.end() ? nullptr : &*room;
}

float PlaceLight::At(vec3 place) const {
	float most = OfRoom(place);
	for (const Lamp& lamp : lamps)
		most = std::max(most, LightOf(lamp, place) * glow * roomShare);
	return most;
}

float PlaceLight::OfRoom(vec3 place) const {
	float most = 0;
	for (const Room& room : rooms)
		if (const vec3 inwards = Inwards(room, place); inwards.y > 0)
			most = std::max(most, std::min({inwards.x / roomEdge, inwards.z / roomEdge, 1.f}));
	return most * roomShare;
}

glm::vec4 PlaceLight::OfLamp(vec3 place) const {
	if (lamps.empty())
		return glm::vec4(0);
	const Lamp& lamp = *std::ranges::min_element(lamps, {}, [&](const Lamp& one) { return distance(one.foot, place) / one.reach; });
	return {lamp.foot.x, lamp.foot.z, 1 / lamp.reach, glow * roomShare};
}
