#pragma once
#include "engine/navigation/Navigation.h"

#include <recastnavigation/DetourNavMeshQuery.h>

#include <cstdint>
#include <map>
#include <memory>

// A hole that an obstacle leaves in the walkable ground: a box or, with a radius, a cylinder.
struct NavHole {
	Vec3 centre; // of its volume
	Vec3 axisX{1, 0, 0}; // world direction of the box's x axis, made horizontal
	float halfX = 0, halfZ = 0, halfHeight = 0, radius = 0;
	std::string letsThrough; // see NavObstacle
	bool operator==(const NavHole&) const = default;
};

// The still triangles of a surface, sorted into its square tiles.
struct NavTriangles {
	static constexpr float cellSize = 0.1f;
	static constexpr int tileCells = 64;
	static constexpr float tileSize = cellSize * tileCells;
	static constexpr float margin = 2; // metres around a tile that are looked at, too, so that neighbours fit together

	NavTriangles(Vec3 low, Vec3 high, std::vector<Vec3> points, const std::vector<int>& corners);

	Vec3 low, high;
	int width, depth; // in tiles
	std::vector<Vec3> points;
	struct Tile {
		std::vector<int> corners;
		std::uint64_t hash = 0; // of its triangles
	};
	std::vector<Tile> tiles;
};

// One storey of a tile as cells, before obstacles are cut out of it.
struct NavLayer {
	int width = 0, depth = 0, lowestX = 0, highestX = 0, lowestZ = 0, highestZ = 0;
	Vec3 low, high;
	int lowestHeight = 0, highestHeight = 0;
	std::string cells; // heights, areas and links, packed
};

// The baked tiles of earlier runs, by the hash of all that went into them.
using NavCache = std::map<std::uint64_t, std::vector<NavLayer>>;
NavCache ParseNavCache(const std::string& bytes); // returns an empty cache if the bytes are damaged
std::string WriteNavCache(const NavCache& cache);

// The walkable ground of one kind of agent.
class NavGround {
public:
	NavGround(const NavKind& kind, const NavTriangles& triangles);
	~NavGround();

	const NavKind kind;

	struct Spot {
		dtPolyRef polygon = 0;
		Vec3 point;
		explicit operator bool() const { return polygon; }
	};
	Spot FindNearest(Vec3 point, float reach, float upOrDown) const;
	Spot Move(Spot from, Vec3 to) const; // returns how far it gets; it slides along the edges of the ground
	bool CanSee(Spot from, Vec3 to) const; // returns whether the straight way is free
	bool Exists(Spot spot) const { return query->isValidPolyRef(spot.polygon, &filter); }
	// Returns the corners of the shortest way, both ends included. If `isWhole` is false, it ends as near as possible.
	std::vector<Vec3> FindWay(Spot from, Spot to, bool& isWhole) const;

	// A tile is baked, then meshed, and then put in place. The first two steps may run on many threads, each for another tile.
	bool BakeTile(const NavTriangles& triangles, int tile, const NavCache& cache); // false: nothing has changed
	void MeshTile(int tile, const std::vector<NavHole>& holes);
	void PutTileInPlace(int tile);
	void BlockSmallIslands(); // call after the last PutTileInPlace(); blocks ground that is too small to walk to, such as a table top
	void AddTo(NavCache& cache) const;

	bool IsTouched(int tile, const NavHole& hole) const;
	int TileCount() const { return int(tiles.size()); }

private:
	struct Tile {
		std::uint64_t hash = 0;
		std::vector<NavLayer> layers;
		struct Data { unsigned char* bytes; int size; };
		std::vector<Data> waiting; // meshed, but not put in place yet
	};
	Spot MoveOnce(Spot from, Vec3 to) const;
	std::vector<NavLayer> Bake(const NavTriangles& triangles, int tile) const;

	Vec3 low;
	int width;
	std::vector<Tile> tiles;
	std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> mesh;
	std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> query;
	dtQueryFilter filter;
};
