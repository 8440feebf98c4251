#pragma once
#include "engine/navigation/GroundHeight.h"
#include "engine/navigation/NavGround.h"

// What the scene's surface offers to one kind of agent.
struct Terrain {
	const NavGround* ground = nullptr;
	const GroundHeight* height = nullptr;
	explicit operator bool() const { return ground; }
};
Terrain FindTerrain(const std::string& kind);
Terrain RequireTerrain(const std::string& kind); // makes the ground when it isn't there yet; a warning when there is none

// Walkers whose way leads through the box look for a new one, and nobody stays where no ground is left.
void ReactToNewGround(Vec3 low, Vec3 high);
void MoveWalkers(float seconds);
