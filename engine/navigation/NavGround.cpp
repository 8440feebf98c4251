/*
 * Turns still triangles into a Detour navigation mesh for one kind of agent and answers questions
 * about places and ways on it. Triangles are sorted into square tiles, and each tile is baked into
 * layers of cells, which are kept packed in memory and in the cache file. Meshing cuts the
 * obstacles out of an unpacked copy and makes polygons of the rest, so a moved obstacle needs no
 * new baking. Hashes of all that goes into a tile decide whether it is baked again. Once tiles are
 * in place, ground that is too small gets a flag that the queries' filter leaves out.
 */
#include "engine/navigation/NavGround.h"

#include "engine/core/Log.h"

#include <recastnavigation/DetourCommon.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourTileCacheBuilder.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <functional>
#include <limits>
#include <tuple>

constexpr float cellHeight = 0.05f;
constexpr int maxWay = 1024; // largest number of polygons in a way, and of corners
constexpr unsigned short walkable = 1, island = 2; // flags of polygons

// Detour and Recast take points as three floats in a row, so x, y and z of a Vec3 have to stay
// next to each other in this order.
static const float* Floats(const Vec3& point) { return &point.x; }
static float* Floats(Vec3& point) { return &point.x; }

// ---- triangles

static std::uint64_t Hash(std::uint64_t hash, const void* data, std::size_t size) {
	const char* bytes = static_cast<const char*>(data);
	// Takes eight bytes at a time and fills up a shorter rest with zeros: 12 bytes make two words.
	// Passing in an earlier hash continues it, so the order of the data counts.
	for (std::size_t i = 0; i < size; i += sizeof(std::uint64_t)) {
		std::uint64_t word = 0;
		std::memcpy(&word, bytes + i, std::min(size - i, sizeof word));
		hash = (hash ^ word) * 0x9E3779B97F4A7C15;
		hash ^= hash >> 29;
	}
	return hash;
}

// Lays a grid of 6.4 m tiles over the box, rounded up and at least one each way: a box 20 m wide
// gives 20 / 6.4 = 3.1, so 4 tiles. A triangle is listed in every tile that its bounds, widened by
// the margin, touch.
NavTriangles::NavTriangles(Vec3 low, Vec3 high, std::vector<Vec3> allPoints, const std::vector<int>& corners)
	: low(low), high(high), width(std::max(1, int(std::ceil((high.x - low.x) / tileSize)))), depth(std::max(1, int(std::ceil((high.z - low.z) / tileSize)))),
	  points(std::move(allPoints)), tiles(std::size_t(width * depth)) {
	for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
		const std::array<Vec3, 3> triangle{points[std::size_t(corners[i])], points[std::size_t(corners[i + 1])], points[std::size_t(corners[i + 2])]};
		const auto [leftmost, rightmost] = std::minmax({triangle[0].x, triangle[1].x, triangle[2].x});
		const auto [backmost, foremost] = std::minmax({triangle[0].z, triangle[1].z, triangle[2].z});
		// From x = 5 to 6, measured from the low side, a triangle reaches 3 to 8 with the margin
		// and so belongs to tiles 0 and 1. Rounding with floor keeps a triangle left of the box at
		// a negative last tile, so that the loop skips it.
		const int firstX = std::max(0, int(std::floor((leftmost - margin - low.x) / tileSize))), lastX = std::min(width - 1, int(std::floor((rightmost + margin - low.x) / tileSize)));
		const int firstZ = std::max(0, int(std::floor((backmost - margin - low.z) / tileSize))), lastZ = std::min(depth - 1, int(std::floor((foremost + margin - low.z) / tileSize)));
		for (int z = firstZ; z <= lastZ; z++)
			for (int x = firstX; x <= lastX; x++) {
				Tile& tile = tiles[std::size_t(z * width + x)];
				tile.corners.insert(tile.corners.end(), {corners[i], corners[i + 1], corners[i + 2]});
				// Hashes the points instead of their indices, which may shift when something
				// elsewhere in the scene changes. The hash goes on from the previous triangle, so
				// the same triangles in another order count as a change.
				tile.hash = Hash(tile.hash, &triangle, sizeof triangle);
			}
	}
}

// ---- packed cells and the cache file

// Packs cells into pairs of a length and a byte, since large parts of a layer are alike.
static std::string Pack(const std::vector<unsigned char>& cells) {
	std::string packed;
	for (std::size_t i = 0, length; i < cells.size(); i += length) {
		// A length has to fit into one byte, so longer runs are split: 300 equal cells become the
		// pairs (255, cell) and (45, cell).
		for (length = 1; length < 255 && i + length < cells.size() && cells[i + length] == cells[i]; length++) {}
		packed += char(length);
		packed += char(cells[i]);
	}
	return packed;
}

static std::vector<unsigned char> Unpack(const std::string& packed) {
	// Undoes Pack(). The casts to unsigned matter where char is signed, as a length of 200 would
	// otherwise turn negative and then huge. A single byte left over at the end is ignored.
	std::vector<unsigned char> cells;
	for (std::size_t i = 0; i + 1 < packed.size(); i += 2)
		cells.insert(cells.end(), std::size_t(static_cast<unsigned char>(packed[i])), static_cast<unsigned char>(packed[i + 1]));
	return cells;
}

// The cell sizes aren't part of a tile's hash, so this head has to change with them as well as
// with the layout of the file; otherwise old files would still be accepted.
static constexpr std::string_view cacheHead = "walkable ground 1\n";

namespace {
struct Reader {
	const std::string& bytes;
	std::size_t at;
	template<class T> void Read(T& value) {
		// Reading beyond the end leaves the value as it was but still moves on, so loops that
		// compare the position with the end do finish.
		if (at + sizeof value <= bytes.size())
			std::memcpy(&value, bytes.data() + at, sizeof value);
		at += sizeof value;
	}
};
}

template<class T>
static void Write(std::string& bytes, const T& value) { bytes.append(reinterpret_cast<const char*>(&value), sizeof value); }

// Returns the numbers of a layer in the order in which the file has them.
static auto Numbers(auto& layer) {
	// The tuple holds references, so this one list serves to fill a layer as well as to write it,
	// and the two can't get out of step.
	return std::tie(layer.width, layer.depth, layer.lowestX, layer.highestX, layer.lowestZ, layer.highestZ, layer.low, layer.high, layer.lowestHeight, layer.highestHeight);
}

NavCache ParseNavCache(const std::string& bytes) {
	NavCache cache;
	std::uint64_t check = 0;
	if (!bytes.starts_with(cacheHead) || bytes.size() < cacheHead.size() + sizeof check)
		return cache;
	// The last eight bytes are the hash of everything before them, head included.
	const std::size_t end = bytes.size() - sizeof check;
	std::memcpy(&check, bytes.data() + end, sizeof check);
	if (check != Hash(0, bytes.data(), end)) // the file is cut off or damaged: the tiles are baked again
		return cache;

	Reader reader{bytes, cacheHead.size()};
	while (reader.at < end) {
		std::uint64_t hash = 0;
		int count = 0;
		reader.Read(hash);
		reader.Read(count);
		// Creates the entry even if the count is 0: a tile that has triangles but no walkable
		// ground is remembered, too, and isn't baked again.
		std::vector<NavLayer>& layers = cache[hash];
		for (int i = 0; i < count && reader.at < end; i++) {
			NavLayer& layer = layers.emplace_back();
			std::apply([&](auto&... numbers) { (reader.Read(numbers), ...); }, Numbers(layer));
			std::uint32_t size = 0;
			reader.Read(size);
			// substr() throws if it starts behind the end of the string, hence the limit.
			layer.cells = bytes.substr(std::min(reader.at, end), size);
			reader.at += size;
		}
	}
	return cache;
}

std::string WriteNavCache(const NavCache& cache) {
	// The map is sorted by hash, so equal caches give equal bytes. Numbers are written just as
	// they lie in memory.
	std::string bytes(cacheHead);
	for (const auto& [hash, layers] : cache) {
		Write(bytes, hash);
		Write(bytes, int(layers.size()));
		for (const NavLayer& layer : layers) {
			std::apply([&](const auto&... numbers) { (Write(bytes, numbers), ...); }, Numbers(layer));
			Write(bytes, std::uint32_t(layer.cells.size()));
			bytes += layer.cells;
		}
	}
	// Has to come last, since ParseNavCache() expects the hash of all earlier bytes at the end.
	Write(bytes, Hash(0, bytes.data(), bytes.size()));
	return bytes;
}

// ---- making tiles

static dtNavMesh* MakeMesh(Vec3 low, int width, int depth) {
	// storeys: layers of ground for each tile, on average; bitsForBoth: bits for a polygon's tile and its index there
	constexpr int storeys = 4, bitsForBoth = 22;
	dtNavMeshParams params{};
	dtVcopy(params.orig, Floats(low));
	params.tileWidth = params.tileHeight = NavTriangles::tileSize;
	// A polygon's reference holds its tile, its index there and a salt that tells a replaced tile
	// from its successor. With 10 by 10 tiles, 400 layers need 9 bits, which leaves 22 - 9 = 13
	// bits or 8192 polygons for each. In a 32-bit reference, 10 bits remain for the salt, the
	// fewest that Detour accepts.
	params.maxTiles = width * depth * storeys;
	int tileBits = 1;
	while (1 << tileBits < params.maxTiles)
		tileBits++;
	params.maxPolys = 1 << (bitsForBoth - tileBits);
	dtNavMesh* mesh = dtAllocNavMesh();
	mesh->init(&params);
	return mesh;
}

// The order of the members in the class matters: the mesh is made from the member `low`, and the
// query points into the mesh, so it has to be destroyed before it.
NavGround::NavGround(const NavKind& kind, const NavTriangles& triangles)
	: kind(kind), low(triangles.low), width(triangles.width), tiles(triangles.tiles.size()),
	  mesh(MakeMesh(low, triangles.width, triangles.depth), dtFreeNavMesh), query(dtAllocNavMeshQuery(), dtFreeNavMeshQuery) {
	query->init(mesh.get(), 8192);
	// Polygons flagged as islands lack this flag, so no query finds or crosses them.
	filter.setIncludeFlags(walkable);
}

NavGround::~NavGround() {
	// Only data that never reached the mesh is freed here; what PutTileInPlace() has handed over
	// belongs to the mesh.
	for (Tile& tile : tiles)
		for (const Tile::Data& data : tile.waiting)
			dtFree(data.bytes);
}

bool NavGround::BakeTile(const NavTriangles& triangles, int index, const NavCache& cache) {
	// Writes to nothing but its own tile and only reads the triangles and the cache, which is what
	// lets threads bake different tiles at once.
	const NavTriangles::Tile& source = triangles.tiles[std::size_t(index)];
	Tile& tile = tiles[std::size_t(index)];
	// 0 stands for a tile without triangles. As new tiles start with 0, too, an empty one reports
	// no change, while one that has lost its triangles does and so gets its old ground removed.
	std::uint64_t hash = 0;
	if (!source.corners.empty()) {
		// Everything besides the triangles that Bake() depends on; a new setting that changes its
		// result has to be added here, or stale layers would be reused. The name isn't included,
		// so kinds with equal measures share their layers.
		const float all[] = {kind.radius, kind.height, kind.step, kind.slope, low.x, low.y, low.z, triangles.high.y, float(index)};
		hash = Hash(source.hash, all, sizeof all);
	}
	if (hash == tile.hash)
		return false;
	tile.hash = hash;
	const auto known = cache.find(hash);
	tile.layers = hash == 0 ? std::vector<NavLayer>() : known != cache.end() ? known->second : Bake(triangles, index);
	return true;
}

std::vector<NavLayer> NavGround::Bake(const NavTriangles& triangles, int index) const {
	constexpr float cellSize = NavTriangles::cellSize;
	// Rounds the radius down to whole cells: walls fill every cell that they touch, and narrow doors have to stay open.
	const int radius = std::max(1, int(kind.radius / cellSize + 0.01f));
	// Recast asks for at least 3 cells of height. The height is rounded up so that nobody is sent
	// under a ceiling that is too low: 1.8 m are 36 cells.
	const int height = std::max(3, int(std::ceil(kind.height / cellHeight)));
	// The small addition keeps a quotient that comes out a hair below a whole number from losing a
	// cell, here and for the radius.
	const int step = int(kind.step / cellHeight + 0.01f);
	// Cells around the tile that are baked, too, so that walls next door narrow the ground here
	// and both sides agree at the seam. With a radius of 0.35 m, 3 cells, the border is 6 and the
	// size 64 + 12 = 76. It can't exceed the margin, as triangles farther away aren't listed.
	const int border = std::min(radius + 3, int(NavTriangles::margin / cellSize));
	const int size = NavTriangles::tileCells + 2 * border;

	const Vec3 tileLow = low + Vec3{float(index % width), 0, float(index / width)} * NavTriangles::tileSize;
	const Vec3 from = tileLow - Vec3{1, 0, 1} * (float(border) * cellSize);
	const Vec3 to{from.x + float(size) * cellSize, triangles.high.y, from.z + float(size) * cellSize};

	rcContext quiet(false);
	const std::vector<int>& corners = triangles.tiles[std::size_t(index)].corners;
	const int count = int(corners.size() / 3), pointCount = int(triangles.points.size());
	const float* points = Floats(triangles.points[0]);
	std::vector<unsigned char> areas(std::size_t(count), RC_NULL_AREA);
	rcMarkWalkableTriangles(&quiet, kind.slope, points, pointCount, corners.data(), count, areas.data());

	rcHeightfield solid;
	rcCompactHeightfield open;
	rcHeightfieldLayerSet made;
	if (!rcCreateHeightfield(&quiet, solid, size, size, Floats(from), Floats(to), cellSize, cellHeight) ||
		!rcRasterizeTriangles(&quiet, points, pointCount, corners.data(), areas.data(), count, solid, step))
		throw std::bad_alloc();
	// The order counts: this filter makes low kerbs walkable again, and the next two then take
	// away ledges and places without headroom, kerbs included.
	rcFilterLowHangingWalkableObstacles(&quiet, step, solid);
	rcFilterLedgeSpans(&quiet, height, step, solid);
	rcFilterWalkableLowHeightSpans(&quiet, height, solid);
	// Erosion moves the edges inwards by the radius, so that an agent's centre may stand anywhere
	// on what is left.
	if (!rcBuildCompactHeightfield(&quiet, height, step, solid, open) || !rcErodeWalkableArea(&quiet, radius, open))
		throw std::bad_alloc();
	std::vector<NavLayer> layers;
	// Splits the ground into layers that don't overlap seen from above, and drops the border. If
	// it fails, the tile stays without ground.
	if (!rcBuildHeightfieldLayers(&quiet, open, border, height, made)) {
		LogWarning("the ground for {0} is too cluttered near {1}, {2}", kind.name, tileLow.x, tileLow.z);
		return layers;
	}

	for (int i = 0; i < made.nlayers; i++) {
		const rcHeightfieldLayer& layer = made.layers[i];
		const std::size_t cellCount = std::size_t(layer.width * layer.height);
		std::vector<unsigned char> cells;
		// MeshTile() relies on this order: all heights, then all areas, then all links.
		for (const unsigned char* part : {layer.heights, layer.areas, layer.cons})
			cells.insert(cells.end(), part, part + cellCount);
		// What Recast calls height, miny and maxy of a layer runs along z here.
		layers.push_back({layer.width, layer.height, layer.minx, layer.maxx, layer.miny, layer.maxy,
			{layer.bmin[0], layer.bmin[1], layer.bmin[2]}, {layer.bmax[0], layer.bmax[1], layer.bmax[2]}, layer.hmin, layer.hmax, Pack(cells)});
	}
	return layers;
}

// ---- obstacles

// Returns how far a point is from the hole's outline, seen from above; 0 inside.
static float LevelDistance(const NavHole& hole, float x, float z) {
	const float offX = x - hole.centre.x, offZ = z - hole.centre.z;
	// Turns the offset into the hole's own axes; its z axis is the x axis turned by a right angle.
	// With halfX = 1 and halfZ = 0.5, a point 1.3 along and 0.9 across is 0.3 and 0.4 outside, so
	// 0.5 away. A cylinder has no half sizes, and its radius is taken off at the end.
	const float alongX = std::abs(offX * hole.axisX.x + offZ * hole.axisX.z), alongZ = std::abs(offZ * hole.axisX.x - offX * hole.axisX.z);
	const float outsideX = std::max(0.0f, alongX - hole.halfX), outsideZ = std::max(0.0f, alongZ - hole.halfZ);
	return std::max(0.0f, std::sqrt(outsideX * outsideX + outsideZ * outsideZ) - hole.radius);
}

bool NavGround::IsTouched(int tile, const NavHole& hole) const {
	if (hole.letsThrough == kind.name)
		return false;
	const float x = low.x + (float(tile % width) + 0.5f) * NavTriangles::tileSize, z = low.z + (float(tile / width) + 0.5f) * NavTriangles::tileSize;
	// Adding both half sizes covers the box however it is turned, so this may say yes too often
	// but not too seldom. The extra cell allows for rounding. Height is ignored: a hole on one
	// storey has all storeys of the tile meshed again.
	const float reach = hole.radius + hole.halfX + hole.halfZ + kind.radius + NavTriangles::tileSize / 2 + NavTriangles::cellSize;
	return std::abs(hole.centre.x - x) < reach && std::abs(hole.centre.z - z) < reach;
}

static void Cut(const NavHole& hole, const NavKind& kind, const NavLayer& layer, const dtTileCacheLayer& cells) {
	const float reach = hole.radius + hole.halfX + hole.halfZ + kind.radius;
	const auto cellOf = [](float distance, int count) { return std::clamp(int(distance / NavTriangles::cellSize), 0, count); };
	// The end is exclusive and lies a metre too far, so that cutting off the fraction can't lose a
	// cell; the exact test is made for each cell below.
	const int firstX = cellOf(hole.centre.x - reach - layer.low.x, layer.width), endX = cellOf(hole.centre.x + reach - layer.low.x + 1, layer.width);
	const int firstZ = cellOf(hole.centre.z - reach - layer.low.z, layer.depth), endZ = cellOf(hole.centre.z + reach - layer.low.z + 1, layer.depth);
	for (int z = firstZ; z < endZ; z++)
		for (int x = firstX; x < endX; x++) {
			const int cell = z * layer.width + x;
			const float floor = layer.low.y + float(cells.heights[cell]) * cellHeight;
			// The agent's body from its feet to its head has to overlap the hole. For someone 1.8
			// m tall on a floor at 0, a beam from 2.5 to 3 isn't in the way, but one from 1.5 to 2
			// is.
			const bool isInTheWay = floor < hole.centre.y + hole.halfHeight && floor + kind.height > hole.centre.y - hole.halfHeight;
			// Baking has eroded the ground only around still triangles, so the agent's radius has
			// to be kept clear of the hole here.
			if (isInTheWay && LevelDistance(hole, layer.low.x + (float(x) + 0.5f) * NavTriangles::cellSize, layer.low.z + (float(z) + 0.5f) * NavTriangles::cellSize) < kind.radius)
				cells.areas[cell] = DT_TILECACHE_NULL_AREA;
		}
}

void NavGround::MeshTile(int index, const std::vector<NavHole>& holes) {
	constexpr float roughness = 1.2f; // cells by which an outline may leave the exact edge
	// Starts from the baked layers each time, so a hole is closed by simply leaving it out of
	// `holes`. Like BakeTile(), it changes only its own tile.
	Tile& tile = tiles[std::size_t(index)];
	for (std::size_t i = 0; i < tile.layers.size(); i++) {
		const NavLayer& layer = tile.layers[i];
		std::vector<unsigned char> cells = Unpack(layer.cells);
		const std::size_t count = std::size_t(layer.width * layer.depth);
		// Heights, areas and links have one byte each for a cell; a layer of any other size is
		// skipped, since the pointers below would run past its end.
		if (cells.size() != count * 3)
			continue;
		// The fourth part is room for the region numbers, which dtBuildTileCacheRegions() fills
		// in.
		cells.resize(count * 4);

		dtTileCacheLayerHeader header{};
		header.width = static_cast<unsigned char>(layer.width);
		header.height = static_cast<unsigned char>(layer.depth);
		header.minx = static_cast<unsigned char>(layer.lowestX);
		header.maxx = static_cast<unsigned char>(layer.highestX);
		header.miny = static_cast<unsigned char>(layer.lowestZ);
		header.maxy = static_cast<unsigned char>(layer.highestZ);
		header.hmin = static_cast<unsigned short>(layer.lowestHeight);
		header.hmax = static_cast<unsigned short>(layer.highestHeight);
		dtTileCacheLayer parts{&header, 0, &cells[0], &cells[count], &cells[count * 2], &cells[count * 3]};
		for (const NavHole& hole : holes)
			Cut(hole, kind, layer, parts);

		// Has to be declared before the outlines and polygons, as their deleters use it when they
		// are destroyed.
		dtTileCacheAlloc memory;
		const int step = int(kind.step / cellHeight + 0.01f);
		const std::unique_ptr<dtTileCacheContourSet, std::function<void(dtTileCacheContourSet*)>> outlines(dtAllocTileCacheContourSet(&memory), [&](auto* set) { dtFreeTileCacheContourSet(&memory, set); });
		const std::unique_ptr<dtTileCachePolyMesh, std::function<void(dtTileCachePolyMesh*)>> polygons(dtAllocTileCachePolyMesh(&memory), [&](auto* set) { dtFreeTileCachePolyMesh(&memory, set); });
		if (dtStatusFailed(dtBuildTileCacheRegions(&memory, parts, step)) || dtStatusFailed(dtBuildTileCacheContours(&memory, parts, step, roughness, *outlines)) ||
			dtStatusFailed(dtBuildTileCachePolyMesh(&memory, *outlines, *polygons))) {
			LogWarning("the ground for {0} is too cluttered near {1}, {2}", kind.name, layer.low.x, layer.low.z);
			continue;
		}
		if (polygons->npolys == 0)
			continue;
		// A polygon without this flag would be refused by the filter. BlockSmallIslands() decides
		// later which ones lose it.
		std::fill_n(polygons->flags, polygons->npolys, walkable);

		dtNavMeshCreateParams params{};
		params.verts = polygons->verts;
		params.vertCount = polygons->nverts;
		params.polys = polygons->polys;
		params.polyAreas = polygons->areas;
		params.polyFlags = polygons->flags;
		params.polyCount = polygons->npolys;
		params.nvp = DT_VERTS_PER_POLYGON;
		params.walkableHeight = kind.height;
		params.walkableRadius = kind.radius;
		params.walkableClimb = kind.step;
		params.tileX = index % width;
		params.tileY = index / width;
		// Tells apart the storeys that share one place in the grid.
		params.tileLayer = int(i);
		params.cs = NavTriangles::cellSize;
		params.ch = cellHeight;
		dtVcopy(params.bmin, Floats(layer.low));
		dtVcopy(params.bmax, Floats(layer.high));
		Tile::Data data{};
		// Detour allocates the bytes; they belong to `waiting` until PutTileInPlace() takes them.
		if (dtCreateNavMeshData(&params, &data.bytes, &data.size))
			tile.waiting.push_back(data);
	}
}

void NavGround::PutTileInPlace(int index) {
	// Changes the mesh that all tiles share, so unlike the two steps before it, this one must run
	// for one tile at a time.
	constexpr int mostLayers = 32;
	const dtMeshTile* old[mostLayers];
	const int count = mesh->getTilesAt(index % width, index / width, old, mostLayers);
	for (int i = 0; i < count; i++)
		mesh->removeTile(mesh->getTileRef(old[i]), nullptr, nullptr);
	// Emptying the list passes on ownership, so the destructor can't free the bytes again. With
	// DT_TILE_FREE_DATA the mesh frees them when the tile is removed, but only if it has accepted
	// them.
	for (const Tile::Data& data : std::exchange(tiles[std::size_t(index)].waiting, {}))
		if (dtStatusFailed(mesh->addTile(data.bytes, data.size, DT_TILE_FREE_DATA, 0, nullptr))) {
			dtFree(data.bytes);
			LogError("the ground for {0} has too many storeys", kind.name);
		}
}

static float AreaOf(const dtMeshTile& tile, const dtPoly& polygon) {
	// Splits the convex polygon into a fan of triangles around its first corner. dtTriArea2D()
	// gives twice the area with a sign: a rectangle of 2 by 3 adds |±6| / 2 twice, 6 in all.
	float area = 0;
	const float* first = &tile.verts[polygon.verts[0] * 3];
	for (int i = 2; i < polygon.vertCount; i++)
		area += std::abs(dtTriArea2D(first, &tile.verts[polygon.verts[i - 1] * 3], &tile.verts[polygon.verts[i] * 3])) / 2;
	return area;
}

void NavGround::BlockSmallIslands() {
	constexpr float smallest = 4; // square metres; nobody is sent to smaller ground
	const dtNavMesh& all = *mesh;
	// One mark for each polygon; free places in the mesh have no header and keep an empty list.
	std::vector<std::vector<bool>> isSeen(std::size_t(all.getMaxTiles()));
	std::vector<dtPolyRef> connected;
	for (int i = 0; i < all.getMaxTiles(); i++)
		if (const dtMeshTile* tile = all.getTile(i); tile->header)
			isSeen[std::size_t(i)].resize(std::size_t(tile->header->polyCount));
	const auto see = [&](dtPolyRef polygon) {
		// This is a proxy that refers to the bit, not a copy, so the assignment below marks the
		// polygon.
		auto place = isSeen[all.decodePolyIdTile(polygon)][all.decodePolyIdPoly(polygon)];
		if (!place)
			connected.push_back(polygon);
		place = true;
	};
	for (int i = 0; i < all.getMaxTiles(); i++)
		for (std::size_t j = 0; j < isSeen[std::size_t(i)].size(); j++) {
			connected.clear();
			see(all.getPolyRefBase(all.getTile(i)) | dtPolyRef(j));
			float area = 0;
			// The list grows while it is walked, so it is indexed rather than iterated. Links also
			// lead into neighbouring tiles, so ground is measured across their borders. A polygon
			// seen before leaves the list empty, and nothing happens.
			for (std::size_t next = 0; next < connected.size(); next++) {
				const dtMeshTile* tile;
				const dtPoly* polygon;
				all.getTileAndPolyByRefUnsafe(connected[next], &tile, &polygon);
				area += AreaOf(*tile, *polygon);
				for (unsigned link = polygon->firstLink; link != DT_NULL_LINK; link = tile->links[link].next)
					see(tile->links[link].ref);
			}
			// Sets the flag both ways: an island that a closed hole has joined to larger ground
			// becomes walkable again.
			for (const dtPolyRef polygon : connected)
				mesh->setPolyFlags(polygon, area < smallest ? island : walkable);
		}
}

void NavGround::AddTo(NavCache& cache) const {
	for (const Tile& tile : tiles)
		if (tile.hash != 0)
			cache[tile.hash] = tile.layers;
}

// ---- finding places and ways

NavGround::Spot NavGround::FindNearest(Vec3 point, float reach, float upOrDown) const {
	const Vec3 half{reach, upOrDown, reach};
	// If there is no ground within the box, the polygon stays 0 and the spot counts as false.
	Spot spot;
	query->findNearestPoly(Floats(point), Floats(half), &filter, &spot.polygon, Floats(spot.point));
	return spot;
}

NavGround::Spot NavGround::MoveOnce(Spot from, Vec3 to) const {
	dtPolyRef visited[32];
	int count = 0;
	Spot spot = from;
	// moveAlongSurface() stops or slides at the edges but doesn't fit the height to the ground,
	// which getPolyHeight() does afterwards. On failure the agent stays where it was.
	if (dtStatusSucceed(query->moveAlongSurface(from.polygon, Floats(from.point), Floats(to), &filter, Floats(spot.point), visited, &count, 32)) && count > 0) {
		spot.polygon = visited[count - 1];
		query->getPolyHeight(spot.polygon, Floats(spot.point), &spot.point.y);
	}
	return spot;
}

// Moves towards the goal. If it isn't reached, tries points close beside it: a goal on the line between two polygons lies in neither.
NavGround::Spot NavGround::Move(Spot from, Vec3 to) const {
	constexpr float hair = 0.002f;
	const auto missing = [&](const Spot& spot) { return std::hypot(spot.point.x - to.x, spot.point.z - to.z); };
	Spot best = MoveOnce(from, to);
	// The sidesteps go 2 mm at right angles to this direction, and a result is kept only if it
	// ends nearer to the true goal.
	const Vec3 way = Vec3{to.x - from.point.x, 0, to.z - from.point.z}.Normalized();
	for (const float side : {hair, -hair})
		if (missing(best) > hair)
			if (const Spot other = MoveOnce(from, to + Vec3{way.z, 0, -way.x} * side); missing(other) < missing(best))
				best = other;
	return best;
}

bool NavGround::CanSee(Spot from, Vec3 to) const {
	dtRaycastHit hit{};
	// A value below 1 is the part of the way at which the ray met an edge.
	return dtStatusSucceed(query->raycast(from.polygon, Floats(from.point), Floats(to), &filter, 0, &hit)) && hit.t >= 1;
}

std::vector<Vec3> NavGround::FindWay(Spot from, Spot to, bool& isWhole) const {
	// One buffer for all calls, so they mustn't overlap.
	static dtPolyRef polygons[maxWay];
	int count = 0;

	// Tries the straight line first, as mostly nothing is in the way.
	dtRaycastHit hit{};
	hit.path = polygons;
	hit.maxPath = maxWay;
	// The ray ignores height and may end on another storey above or below the goal, so the last
	// polygon has to be the goal's, too.
	isWhole = dtStatusSucceed(query->raycast(from.polygon, Floats(from.point), Floats(to.point), &filter, 0, &hit)) && hit.t >= 1 && hit.pathCount > 0 && polygons[hit.pathCount - 1] == to.polygon;
	if (isWhole)
		return {from.point, to.point};

	query->initSlicedFindPath(from.polygon, to.polygon, Floats(from.point), Floats(to.point), &filter, DT_FINDPATH_ANY_ANGLE);
	// The limit makes the sliced search finish in this one call; any-angle search is only offered
	// in sliced form.
	query->updateSlicedFindPath(std::numeric_limits<int>::max(), nullptr);
	if (dtStatusFailed(query->finalizeSlicedFindPath(polygons, &count, maxWay)) || count == 0)
		return {};
	// If the goal can't be reached, Detour returns the way to the polygon nearest to it, and the
	// end moves to the closest point there.
	isWhole = polygons[count - 1] == to.polygon;
	Vec3 end = to.point;
	if (!isWhole)
		query->closestPointOnPoly(polygons[count - 1], Floats(to.point), Floats(end), nullptr);

	std::vector<Vec3> corners(maxWay);
	int cornerCount = 0;
	// Pulls the way tight through the polygons and writes the corners as one row of floats, which
	// needs a Vec3 without padding.
	query->findStraightPath(Floats(from.point), Floats(end), polygons, count, Floats(corners[0]), nullptr, nullptr, &cornerCount, maxWay);
	corners.resize(std::size_t(cornerCount));
	return corners;
}
