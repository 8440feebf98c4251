#pragma once
#include "engine/navigation/GroundHeight.h"
#include "engine/navigation/NavGround.h"

// The walkable ground of the scene for one kind of agent.
struct Terrain {
	const NavGround* ground = nullptr;
	const GroundHeight* height = nullptr;
	explicit operator bool() const { return ground; }
};
Terrain FindTerrain(const std::string& kind);
Terrain RequireTerrain(const std::string& kind); // builds the ground if it isn't there yet; warns if the scene has ground, but none for this kind

// Call when the ground in the box has changed. Agents whose way leads through it look for a new one, and those that lost their ground move
// to the nearest.
void ReactToNewGround(Vec3 low, Vec3 high);
void MoveWalkers(float seconds);
