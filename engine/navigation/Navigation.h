#pragma once
#include "engine/core/Behaviour.h"

struct NavKind {
	std::string FIELD(name);
	float FIELD(radius) = 0.35f;
	float FIELD(height) = 1.8f;
	float FIELD(step) = 0.3f;
	float FIELD(slope) = 45;
	bool operator==(const NavKind&) const = default;
};

// The scene's walkable ground. It is built when the scene opens, from the solid still colliders inside the box,
// once for each kind of agent; without kinds, for one named Person. The result is kept in a file. The next time,
// only the parts in which something has changed are built again.
class NavSurface : public Behaviour {
public:
	Vec3 FIELD(size){100, 20, 100};
	Vec3 FIELD(centre);
	std::vector<NavKind> FIELD(kinds);
	int FIELD(layers) = -1; // colliders on these layers

	void OnCreated() override;
	void OnFirstFrame() override;
	void OnDestroyed() override;
	void Build(); // builds the ground again; call after still things have changed
};

// Returns the names of the scene's kinds of agents, in the order in which NavSurface lists them.
std::vector<std::string> NavKindNames();

// Finds the nearest walkable point within the radius. Returns false when there is none.
bool FindNavPoint(Vec3 near, float radius, Vec3& found, const std::string& kind = "Person");
// Returns the corners of the shortest way, both ends included; empty when there is none. It may end short of `to`.
std::vector<Vec3> FindWay(Vec3 from, Vec3 to, const std::string& kind = "Person");
