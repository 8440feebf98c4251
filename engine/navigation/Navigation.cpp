/*
 * Keeps the walkable ground of a scene up to date and offers it to the rest of the engine.
 * Surfaces and obstacles enter themselves in two lists; a surface gathers triangles and builds one
 * ground for each kind of agent, and in every frame holes are cut or closed before walkers move.
 * Both paths end in Mesh(), which makes tiles on many threads and puts them in place on one.
 * Whoever holds places on the ground is then told through ReactToNewGround(). Searches for places
 * and ways first build whatever surface isn't built yet.
 */
#include "engine/navigation/Navigation.h"

#include "engine/Rooms.h"
#include "engine/core/Parallel.h"
#include "engine/core/Register.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/StillTriangles.h"
#include "engine/navigation/Walkers.h"

#include <algorithm>
#include <cmath>
#include <set>

REGISTER(NavSurface)
REGISTER(NavObstacle)

namespace {

struct Surface {
	NavSurface* owner;
	Vec3 low, high;
	GroundHeight height;
	std::vector<std::unique_ptr<NavGround>> grounds;
	NavCache cache;
	bool isBuilt = false;
};
// Pointers, so that a surface stays where it is while the list changes: a Terrain points into it.
std::vector<std::unique_ptr<Surface>> surfaces;

struct Obstacle {
	NavObstacle* owner;
	Pose pose;     // in the last frame
	NavHole hole;  // what is cut out of the ground now, if isCut
	bool isCut = false, isGone = false;
};
std::vector<Obstacle> obstacles;

// ---- obstacles

NavHole HoleOf(const NavObstacle& obstacle, const Pose& pose) {
	// The absolute value lets mirrored objects, which have a negative scale, have holes as well.
	const auto size = [](float length, float scale) { return std::abs(length * scale) / 2; };
	NavHole hole;
	hole.centre = pose.position + pose.rotation * (pose.scale * obstacle.centre);
	const Vec3 sideways = pose.rotation * Vec3{1, 0, 0};
	// Only the turn about the vertical counts, so a tilted box is cut as an upright one. If its x
	// axis points straight up, nothing level is left and the default axis stays.
	if (const Vec3 level = Vec3{sideways.x, 0, sideways.z}.Normalized(); level.Length() > 0)
		hole.axisX = level;
	hole.halfHeight = size(obstacle.size.y, pose.scale.y);
	hole.letsThrough = obstacle.letsThrough;
	if (obstacle.radius > 0) {
		// The larger scale counts, as the hole is always round: radius 0.5 with scales 2 and 3
		// gives 1.5.
		hole.radius = obstacle.radius * std::max(std::abs(pose.scale.x), std::abs(pose.scale.z));
	} else {
		hole.halfX = size(obstacle.size.x, pose.scale.x);
		hole.halfZ = size(obstacle.size.z, pose.scale.z);
	}
	return hole;
}

std::vector<NavHole> CurrentHoles() {
	std::vector<NavHole> holes;
	for (const Obstacle& obstacle : obstacles)
		if (obstacle.isCut)
			holes.push_back(obstacle.hole);
	return holes;
}

struct Job {
	NavGround* ground;
	int tile;
	bool isNeeded = true;
};

void Mesh(const std::vector<Job>& jobs) {
	// Taken once before the threads start, which then only read it.
	const std::vector<NavHole> holes = CurrentHoles();
	InParallel(int(jobs.size()), [&](int i) {
		const Job& job = jobs[std::size_t(i)];
		std::vector<NavHole> near;
		for (const NavHole& hole : holes)
			if (job.ground->IsTouched(job.tile, hole))
				near.push_back(hole);
		job.ground->MeshTile(job.tile, near);
	});
	// Placing changes the shared mesh, so it happens after the parallel part. Islands can span
	// tiles, so each ground is checked once, when all its tiles are there.
	std::set<NavGround*> changed;
	for (const Job& job : jobs) {
		job.ground->PutTileInPlace(job.tile);
		changed.insert(job.ground);
	}
	for (NavGround* ground : changed)
		ground->BlockSmallIslands();
}

// Cuts the holes of new and moved obstacles, and closes those of removed ones. While an obstacle moves, it keeps its old hole.
void CutObstacles() {
	std::vector<NavHole> changed;
	for (Obstacle& obstacle : obstacles) {
		// Comes before any use of the owner, which may no longer exist once it is disabled.
		if (obstacle.isGone) {
			if (obstacle.isCut)
				changed.push_back(obstacle.hole);
			continue;
		}
		const Pose pose = obstacle.owner->Object()->WorldPose();
		// Standing still means the same place as in the last frame. If an object moves until frame
		// 8, frame 9 is the first to cut the new hole. A new obstacle doesn't wait for this. A
		// change of scale alone shows up in the comparison of the holes.
		const bool stands = pose.position == obstacle.pose.position && pose.rotation == obstacle.pose.rotation;
		obstacle.pose = pose;
		if (obstacle.isCut && !stands)
			continue;
		const NavHole hole = HoleOf(*obstacle.owner, pose);
		if (obstacle.isCut && hole == obstacle.hole)
			continue;
		// The old hole counts as changed, too, so that its tiles are meshed again and it closes.
		if (obstacle.isCut)
			changed.push_back(obstacle.hole);
		changed.push_back(hole);
		obstacle.hole = hole;
		obstacle.isCut = true;
	}
	std::erase_if(obstacles, [](const Obstacle& obstacle) { return obstacle.isGone; });
	if (changed.empty())
		return;

	std::vector<Job> jobs;
	for (const std::unique_ptr<Surface>& surface : surfaces)
		for (const std::unique_ptr<NavGround>& ground : surface->grounds)
			for (int tile = 0; tile < ground->TileCount(); tile++)
				if (std::any_of(changed.begin(), changed.end(), [&](const NavHole& hole) { return ground->IsTouched(tile, hole); }))
					jobs.push_back({ground.get(), tile});
	Mesh(jobs);

	// The box around all changed holes, without limits in height and a metre wider at the sides.
	Vec3 low = Vec3::All(INFINITY), high = Vec3::All(-INFINITY);
	for (const NavHole& hole : changed) {
		const float reach = hole.radius + hole.halfX + hole.halfZ + 1;
		low = {std::min(low.x, hole.centre.x - reach), -INFINITY, std::min(low.z, hole.centre.z - reach)};
		high = {std::max(high.x, hole.centre.x + reach), INFINITY, std::max(high.z, hole.centre.z + reach)};
	}
	ReactToNewGround(low, high);
}

// ---- surfaces

std::string CachePath(std::size_t surface) {
	// The number is the surface's place in the list. Tiles are looked up by hash, so a file that
	// belongs to another surface costs only baking time.
	return Format("{0}/navigation/{1}-{2}.nav", DataFolder(), SceneName().empty() ? "Scene" : SceneName(), surface);
}

void Build(Surface& surface, const std::string& cachePath) {
	const NavSurface& owner = *surface.owner;
	// The object's rotation and scale don't matter: the box is always aligned with the world.
	const Vec3 centre = owner.Object()->Position() + owner.centre;
	const Vec3 low = centre - owner.size * 0.5f, high = centre + owner.size * 0.5f;
	std::vector<NavKind> kinds = owner.kinds;
	if (kinds.empty())
		kinds.push_back({.name = "Person"});

	std::vector<Vec3> points;
	std::vector<int> corners;
	GatherStillTriangles(low, high, owner.layers, points, corners);
	// Has to come before the points are moved into the triangles.
	surface.height.Build(points, corners, low, high);
	const NavTriangles triangles(low, high, std::move(points), corners);

	// Builds everything again if the box or the kinds have changed; else only the tiles in which something has.
	const bool fits = surface.isBuilt && surface.low == low && surface.high == high &&
		std::equal(kinds.begin(), kinds.end(), surface.grounds.begin(), surface.grounds.end(), [](const NavKind& kind, const std::unique_ptr<NavGround>& ground) { return kind == ground->kind; });
	if (!fits) {
		surface.grounds.clear();
		ReactToNewGround(Vec3::All(-INFINITY), Vec3::All(INFINITY)); // no agent may keep a place on the old ground
		// A ground copies what it needs and doesn't keep the triangles, which end with this
		// function.
		for (const NavKind& kind : kinds)
			surface.grounds.push_back(std::make_unique<NavGround>(kind, triangles));
		surface.low = low;
		surface.high = high;
	}
	// The file is read only for the first build; later ones find the earlier tiles in memory.
	if (std::string bytes; !surface.isBuilt && ReadFile(cachePath, bytes))
		surface.cache = ParseNavCache(bytes);
	surface.isBuilt = true;

	std::vector<Job> jobs;
	for (const std::unique_ptr<NavGround>& ground : surface.grounds)
		for (int tile = 0; tile < ground->TileCount(); tile++)
			jobs.push_back({ground.get(), tile});
	InParallel(int(jobs.size()), [&](int i) {
		Job& job = jobs[std::size_t(i)];
		job.isNeeded = job.ground->BakeTile(triangles, job.tile, surface.cache);
	});
	// Tiles with the same hash keep their polygons, so building again without changes meshes
	// nothing.
	std::erase_if(jobs, [](const Job& job) { return !job.isNeeded; });
	Mesh(jobs);

	NavCache used;
	for (const std::unique_ptr<NavGround>& ground : surface.grounds)
		ground->AddTo(used);
	// Comparing the hashes is enough, since each stands for all that its layers were made from.
	// Tiles no longer used drop out of the file.
	const auto isSame = [](const auto& a, const auto& b) { return a.first == b.first; };
	if (!std::equal(used.begin(), used.end(), surface.cache.begin(), surface.cache.end(), isSame))
		WriteFile(cachePath, WriteNavCache(used));
	surface.cache = std::move(used);
	ReactToNewGround(Vec3::All(-INFINITY), Vec3::All(INFINITY));
}

}

void NavSurface::OnCreated() {
	surfaces.push_back(std::make_unique<Surface>());
	surfaces.back()->owner = this;
}

// If a search has already built this surface, the hashes match and hardly any work is repeated.
void NavSurface::OnFirstFrame() { Build(); }

void NavSurface::OnDestroyed() {
	std::erase_if(surfaces, [this](const std::unique_ptr<Surface>& surface) { return surface->owner == this; });
	ReactToNewGround(Vec3::All(-INFINITY), Vec3::All(INFINITY));
}

void NavSurface::Build() {
	for (std::size_t i = 0; i < surfaces.size(); i++)
		if (surfaces[i]->owner == this)
			::Build(*surfaces[i], CachePath(i));
}

void NavObstacle::OnEnabled() { obstacles.push_back({.owner = this, .pose = {}, .hole = {}}); }

void NavObstacle::OnDisabled() {
	// Only marks the entry, because CutObstacles() still needs its hole to know which tiles to
	// fill again.
	for (Obstacle& obstacle : obstacles)
		if (obstacle.owner == this)
			obstacle.isGone = true;
}

// ---- finding places and ways

// Builds the surfaces that aren't built yet, since code may ask for places and ways before the first frame of a NavSurface.
static void PrepareGround() {
	for (std::size_t i = 0; i < surfaces.size(); i++)
		if (!surfaces[i]->isBuilt)
			Build(*surfaces[i], CachePath(i));
}

Terrain FindTerrain(const std::string& kind) {
	// If several surfaces have ground for the kind, the first one in the list is taken.
	for (const std::unique_ptr<Surface>& surface : surfaces)
		for (const std::unique_ptr<NavGround>& ground : surface->grounds)
			if (ground->kind.name == kind)
				return {ground.get(), &surface->height};
	return {};
}

Terrain RequireTerrain(const std::string& kind) {
	static std::set<std::string> reported;
	PrepareGround();
	const Terrain terrain = FindTerrain(kind);
	// insert() succeeds only the first time, so each kind is reported once; a scene without any
	// surface isn't reported.
	if (!terrain && !surfaces.empty() && reported.insert(kind).second)
		LogWarning("the scene has no ground for agents of the kind {0}", kind);
	return terrain;
}

std::vector<std::string> NavKindNames() {
	PrepareGround();
	std::vector<std::string> names;
	for (const std::unique_ptr<Surface>& surface : surfaces)
		for (const std::unique_ptr<NavGround>& ground : surface->grounds)
			names.push_back(ground->kind.name);
	return names;
}

bool FindNavPoint(Vec3 near, float radius, Vec3& found, const std::string& kind) {
	const Terrain terrain = RequireTerrain(kind);
	if (!terrain)
		return false;
	const NavGround::Spot spot = terrain.ground->FindNearest(near, radius, radius);
	const Vec3 point = terrain.height->PutOnGround(spot.point);
	// The search covers a box, whose corners are farther away than the radius: 3.46 m for a radius
	// of 2. `found` is left alone on failure.
	if (!spot || Distance(near, point) > radius)
		return false;
	found = point;
	return true;
}

std::vector<Vec3> FindWay(Vec3 from, Vec3 to, const std::string& kind) {
	constexpr float reach = 3;
	const Terrain terrain = RequireTerrain(kind);
	if (!terrain)
		return {};
	const NavGround::Spot start = terrain.ground->FindNearest(from, reach, reach), end = terrain.ground->FindNearest(to, reach, reach);
	if (!start || !end)
		return {};
	bool isWhole = false;
	// The caller isn't told whether the way is whole; it may end short of the goal.
	std::vector<Vec3> way = terrain.ground->FindWay(start, end, isWhole);
	for (Vec3& corner : way)
		corner = terrain.height->PutOnGround(corner);
	return way;
}

// ---- start and end

void StartNavigation(World& world) {
	world.Join(World::Phase::Input, [] {
		// Holes come first, so that walkers move on the ground of this frame.
		CutObstacles();
		MoveWalkers(FrameTime());
	});
}

void EndNavigation() {
	surfaces.clear();
	obstacles.clear();
	ReactToNewGround(Vec3::All(-INFINITY), Vec3::All(INFINITY));
}
