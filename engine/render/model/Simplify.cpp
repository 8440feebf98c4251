#include "engine/render/model/Simplify.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>
#include <span>
#include <unordered_map>

// Simplifies a mesh by folding edges: one end of an edge moves to the other. The least visible folds come first. A fold is the more
// visible, the farther its point lies from the planes of all triangles that met there (a quadric adds up the squared distances).
//
// At sharp edges and at the rims of spots, several vertices share one place. A fold moves the whole place. Its vertices keep their
// normals and colours, unless the new place has a vertex that looks alike. So a box that loses its bevels still has plain faces.
//
// A corner that lies closely above a part that looks different, as a plate does on a board, stays above it. Otherwise the plate would sink in.
//
// Thin bars and boards keep at least half of their volume. Otherwise they would break up and flicker in the distance.

using namespace glm;

static constexpr float keptVolume = 0.5f;     // least share of its volume that a piece keeps
static constexpr float sunkShare = 0.75f;     // a corner may sink by this share of the gap below it
static constexpr float thickestSheet = 0.01f; // volume / area ^ 1.5; an open piece below this is a sheet, which may lose its volume

namespace {

struct Quadric {
	float a = 0, b = 0, c = 0, ab = 0, ac = 0, bc = 0, ad = 0, bd = 0, cd = 0, d = 0, count = 0;

	static Quadric Plane(vec3 n, vec3 point) {
		const float d = -dot(n, point);
		return {n.x * n.x, n.y * n.y, n.z * n.z, n.x * n.y, n.x * n.z, n.y * n.z, n.x * d, n.y * d, n.z * d, d * d, 1};
	}
	void operator+=(const Quadric& o) {
		a += o.a, b += o.b, c += o.c, ab += o.ab, ac += o.ac, bc += o.bc, ad += o.ad, bd += o.bd, cd += o.cd, d += o.d, count += o.count;
	}
	// Returns the mean squared distance to all planes. Small triangles count as much as large ones, so that bevels keep edges in place.
	float SquaredDistance(vec3 p) const {
		const float sum = a * p.x * p.x + b * p.y * p.y + c * p.z * p.z + 2 * (ab * p.x * p.y + ac * p.x * p.z + bc * p.y * p.z)
			+ 2 * (ad * p.x + bd * p.y + cd * p.z) + d;
		return count > 0 ? std::abs(sum) / count : 0;
	}
};

vec3 NormalOf(const ModelVertex& v) { return vec3(v.normal[0], v.normal[1], v.normal[2]) / 127.f; }

float ColourGap(const ModelVertex& a, const ModelVertex& b) { // 0 to 1
	int gap = 0;
	for (int k = 0; k < 4; k++)
		gap = std::max(gap, std::abs(a.colour[k] - b.colour[k]));
	return float(gap) / 255;
}

bool LookAlike(const ModelVertex& a, const ModelVertex& b) {
	return ColourGap(a, b) < 0.12f && dot(NormalOf(a), NormalOf(b)) > 0.6f && a.gloss == b.gloss && a.glow == b.glow && a.slot == b.slot;
}

// Lists of numbers by group, such as the triangles at each place.
class Groups {
public:
	// `forEach` passes each group and number to its argument; it runs twice, to count and to fill.
	template<class ForEach>
	void Fill(size_t groupCount, ForEach forEach) {
		starts.assign(groupCount + 1, 0);
		forEach([&](int group, unsigned) { starts[size_t(group) + 1]++; });
		std::partial_sum(starts.begin(), starts.end(), starts.begin());
		numbers.resize(starts.back());
		std::vector<unsigned> next(starts.begin(), starts.end() - 1);
		forEach([&](int group, unsigned number) { numbers[next[size_t(group)]++] = number; });
	}
	std::span<const unsigned> operator[](int group) const {
		return {numbers.data() + starts[size_t(group)], numbers.data() + starts[size_t(group) + 1]};
	}

private:
	std::vector<unsigned> starts, numbers;
};

class Simplifier {
public:
	explicit Simplifier(const ModelMesh& mesh) : vertices(mesh.vertices), slotCount(mesh.SlotCount()) {
		for (size_t i = 0; i < vertices.size(); i++)
			floors.push_back(dot(NormalOf(vertices[i]), vertices[i].position) - mesh.gaps[i] * sunkShare);
		FindPlaces();
		for (size_t i = 0; i < mesh.indices.size(); i += 3)
			triangles.push_back({{mesh.indices[i], mesh.indices[i + 1], mesh.indices[i + 2]}});
		FindPieces();
		MeasurePlanes();
		MeasurePieces();
	}

	void ReduceTo(float error) {
		while (FoldEdges(error)) {}
		DropSpecks(error);
	}
	size_t TriangleCount() const { return triangles.size(); }

	ModelMesh Result(const Bounds& bounds) const {
		ModelMesh result;
		result.bounds = bounds;
		std::vector<int> newIndex(vertices.size(), -1);
		for (int slot = 0; slot < slotCount; slot++) {
			result.slotStarts.push_back(unsigned(result.indices.size()));
			for (const Triangle& triangle : triangles)
				if (vertices[triangle.corners[0]].slot == slot)
					for (unsigned corner : triangle.corners) {
						if (newIndex[corner] < 0) {
							newIndex[corner] = int(result.vertices.size());
							result.vertices.push_back(vertices[corner]);
						}
						result.indices.push_back(unsigned(newIndex[corner]));
					}
		}
		result.slotStarts.push_back(unsigned(result.indices.size()));
		return result;
	}

private:
	struct Triangle {
		unsigned corners[3];
	};
	struct Fold {
		float cost;
		int from, to;
	};
	struct Piece { // a part of the mesh that isn't connected with the others
		vec3 middle{0}; // middle of its open rims; volumes are measured from there, so that an open side counts as closed
		int rimCount = 0;
		float area = 0, volume = 0, leastVolume = -1e9f;
	};
	using Corners = std::array<int, 3>; // the places of a triangle's corners

	std::vector<ModelVertex> vertices;
	const int slotCount;
	std::vector<float> floors; // by vertex: the lowest place that it may move to, measured along its normal
	std::vector<int> places; // by vertex
	std::vector<vec3> points; // by place
	std::vector<Quadric> planes; // by place
	std::vector<Piece> pieces;
	std::vector<int> pieceAt; // by place; index in `pieces`
	std::vector<Triangle> triangles;
	Groups around, verticesAt; // triangles and vertices of each place, during a round of folding

	void FindPlaces() {
		struct Hash {
			size_t operator()(const std::pair<vec3, int>& key) const {
				const std::hash<float> hash;
				return ((hash(key.first.x) * 31 + hash(key.first.y)) * 31 + hash(key.first.z)) * 31 + size_t(key.second);
			}
		};
		std::unordered_map<std::pair<vec3, int>, int, Hash> known;
		for (const ModelVertex& vertex : vertices) {
			const vec3 rounded = round(vertex.position * 20000.f) / 20000.f + 0.f; // adding 0 turns -0 into 0, which has another hash
			const auto [at, isNew] = known.insert({{rounded, vertex.joint}, int(points.size())});
			if (isNew)
				points.push_back(vertex.position);
			places.push_back(at->second);
		}
	}

	Corners PlacesOf(const Triangle& triangle) const { return {places[triangle.corners[0]], places[triangle.corners[1]], places[triangle.corners[2]]}; }
	static Corners After(const Fold& fold, Corners at) {
		std::ranges::replace(at, fold.from, fold.to);
		return at;
	}
	static bool IsGone(const Corners& at) { return at[0] == at[1] || at[1] == at[2] || at[2] == at[0]; }

	vec3 Across(const Corners& at) const { return cross(points[size_t(at[1])] - points[size_t(at[0])], points[size_t(at[2])] - points[size_t(at[0])]); }

	// Adds up the planes of the triangles at each place. Open rims and the rims of spots get additional planes, which keep them in place.
	void MeasurePlanes() {
		planes.resize(points.size());
		struct Side {
			int count = 0;
			unsigned vertex = 0, nextVertex = 0;
			vec3 normal{0};
			bool isSeam = false, turnsBack = false;
		};
		std::unordered_map<unsigned long long, Side> sides;
		for (const Triangle& triangle : triangles) {
			const Corners at = PlacesOf(triangle);
			const vec3 across = Across(at);
			const float area = length(across);
			if (area < 1e-12f)
				continue;
			const Quadric plane = Quadric::Plane(across / area, points[size_t(at[0])]);
			for (int place : at)
				planes[size_t(place)] += plane;
			for (int k = 0; k < 3; k++) {
				unsigned from = triangle.corners[k], to = triangle.corners[(k + 1) % 3];
				if (places[from] > places[to])
					std::swap(from, to);
				Side& side = sides[(unsigned long long)(places[from]) << 32 | unsigned(places[to])];
				if (side.count++) {
					side.isSeam = ColourGap(vertices[side.vertex], vertices[from]) > 0.1f && ColourGap(vertices[side.nextVertex], vertices[to]) > 0.1f;
					side.turnsBack = dot(side.normal, across / area) < -0.999f;
				} else
					side = {1, from, to, across / area};
			}
		}
		for (const auto& [key, side] : sides) {
			const bool isRimOfSheet = side.count == 2 && side.turnsBack; // there, the two faces of a sheet without thickness meet
			if (side.count > 1 && !side.isSeam && !isRimOfSheet)
				continue;
			const size_t a = size_t(key >> 32), b = size_t(key & 0xffffffff);
			if (side.count == 1) {
				Piece& piece = PieceAt(int(a));
				piece.middle += points[a] + points[b];
				piece.rimCount += 2;
			}
			const vec3 along = points[b] - points[a], wall = cross(along, side.normal);
			if (length(wall) < 1e-9f)
				continue;
			const Quadric plane = Quadric::Plane(normalize(wall), points[a]);
			for (int k = 0; k < 4; k++) { // counts four times, since changes of a mouth, a spot or a hem are easily seen
				planes[a] += plane;
				planes[b] += plane;
			}
		}
	}

	// Returns how visible a fold is, as a squared distance in metres. Above `limit` the result isn't exact.
	float Cost(int from, int to, float limit) const {
		Quadric both = planes[size_t(from)];
		both += planes[size_t(to)];
		const float away = both.SquaredDistance(points[size_t(to)]);
		if (away > limit)
			return away;
		const float apart = distance(points[size_t(from)], points[size_t(to)]);
		// Adds how far colours and shading would move along with the corner.
		float gap = 1;
		for (unsigned a : verticesAt[from])
			for (unsigned b : verticesAt[to])
				gap = std::min(gap, ColourGap(vertices[a], vertices[b]) + (1 - dot(NormalOf(vertices[a]), NormalOf(vertices[b]))) * 0.15f);
		const float smear = apart * gap * 0.6f;
		return away + smear * smear;
	}

	bool TurnsOver(const Fold& fold) const { // returns whether a triangle would turn its back to the front
		return std::ranges::any_of(around[fold.from], [&](unsigned index) {
			const Corners now = PlacesOf(triangles[index]), then = After(fold, now);
			const vec3 before = Across(now), after = Across(then);
			return !IsGone(then) && dot(before, after) <= 0.25f * length(before) * length(after);
		});
	}

	bool SinksIn(const Fold& fold) const { // returns whether a corner would move too close to what lies below it
		return std::ranges::any_of(verticesAt[fold.from], [&](unsigned vertex) {
			return dot(NormalOf(vertices[vertex]), points[size_t(fold.to)]) < floors[vertex];
		});
	}

	float VolumeAfter(const Fold& fold, const Piece& piece) const {
		float volume = piece.volume;
		for (unsigned index : around[fold.from]) {
			const Corners now = PlacesOf(triangles[index]);
			volume += VolumeBelow(After(fold, now), piece) - VolumeBelow(now, piece);
		}
		return volume;
	}

	void Move(unsigned vertex, int place) {
		places[vertex] = place;
		vertices[vertex].position = points[size_t(place)];
	}

	void Apply(const Fold& fold) {
		for (unsigned index : around[fold.from])
			for (unsigned& corner : triangles[index].corners) {
				if (places[corner] != fold.from)
					continue;
				const std::span<const unsigned> there = verticesAt[fold.to];
				const auto alike = std::find_if(there.begin(), there.end(), [&](unsigned other) { return LookAlike(vertices[corner], vertices[other]); });
				if (alike != there.end())
					corner = *alike;
			}
		for (unsigned vertex : verticesAt[fold.from])
			Move(vertex, fold.to);
		planes[size_t(fold.to)] += planes[size_t(fold.from)];
	}

	// Does one round of folds, in which each place takes part at most once. Returns false if there was nothing left to fold.
	bool FoldEdges(float error) {
		around.Fill(points.size(), [&](const auto& add) {
			for (size_t i = 0; i < triangles.size(); i++)
				for (int place : PlacesOf(triangles[i]))
					add(place, unsigned(i));
		});
		verticesAt.Fill(points.size(), [&](const auto& add) {
			for (size_t i = 0; i < vertices.size(); i++)
				add(places[i], unsigned(i));
		});

		std::vector<Fold> folds;
		const float limit = error * error;
		for (const Triangle& triangle : triangles) {
			const auto [a, b, c] = PlacesOf(triangle);
			for (const auto& [from, to] : {std::pair(a, b), {b, c}, {c, a}}) // the neighbouring triangle adds the fold in the other direction
				if (const float cost = Cost(from, to, limit); cost <= limit)
					folds.push_back({cost, from, to});
		}
		std::sort(folds.begin(), folds.end(), [](const Fold& a, const Fold& b) {
			return std::tie(a.cost, a.from, a.to) < std::tie(b.cost, b.from, b.to);
		});

		std::vector<char> isTouched(points.size(), 0);
		bool hasFolded = false;
		for (const Fold& fold : folds) {
			if (isTouched[size_t(fold.from)] || isTouched[size_t(fold.to)] || TurnsOver(fold) || SinksIn(fold))
				continue;
			Piece& piece = PieceAt(fold.from);
			const float volume = VolumeAfter(fold, piece);
			if (volume < std::min(piece.leastVolume, piece.volume)) // the piece would become too thin
				continue;
			piece.volume = volume;
			for (unsigned index : around[fold.from]) // these triangles change their shape, so their corners wait for the next round
				for (int place : PlacesOf(triangles[index]))
					isTouched[size_t(place)] = 1;
			Apply(fold);
			isTouched[size_t(fold.from)] = isTouched[size_t(fold.to)] = 1;
			hasFolded = true;
		}
		std::erase_if(triangles, [&](const Triangle& triangle) { return IsGone(PlacesOf(triangle)); });
		return hasFolded;
	}

	void FindPieces() {
		pieceAt.resize(points.size());
		std::iota(pieceAt.begin(), pieceAt.end(), 0);
		const auto find = [&](int place) {
			while (pieceAt[size_t(place)] != place)
				place = pieceAt[size_t(place)] = pieceAt[size_t(pieceAt[size_t(place)])];
			return place;
		};
		for (const Triangle& triangle : triangles)
			for (const Corners at = PlacesOf(triangle); int place : at)
				pieceAt[size_t(find(place))] = find(at[0]);
		for (int& piece : pieceAt)
			piece = find(piece);
		pieces.resize(points.size());
	}
	Piece& PieceAt(int place) { return pieces[size_t(pieceAt[size_t(place)])]; }

	float VolumeBelow(const Corners& at, const Piece& piece) const { return dot(Across(at), points[size_t(at[0])] - piece.middle) / 6; }

	void MeasurePieces() {
		for (Piece& piece : pieces)
			piece.middle /= float(std::max(piece.rimCount, 1));
		for (const Triangle& triangle : triangles) {
			const Corners at = PlacesOf(triangle);
			Piece& piece = PieceAt(at[0]);
			piece.volume += VolumeBelow(at, piece);
			piece.area += length(Across(at)) / 2;
		}
		for (Piece& piece : pieces)
			if (!piece.rimCount || piece.volume > thickestSheet * std::pow(piece.area, 1.5f))
				piece.leastVolume = piece.volume * keptVolume;
	}

	// Removes pieces that are too small to be seen, but never the whole model.
	void DropSpecks(float error) {
		std::vector<Bounds> rooms(points.size());
		const auto roomOf = [&](const Triangle& triangle) -> Bounds& { return rooms[size_t(pieceAt[size_t(places[triangle.corners[0]])])]; };
		for (const Triangle& triangle : triangles)
			for (int place : PlacesOf(triangle))
				roomOf(triangle).Add(points[size_t(place)]);
		const auto isSpeck = [&](const Triangle& triangle) { return length(roomOf(triangle).Size()) < error * 2; };
		if (!std::all_of(triangles.begin(), triangles.end(), isSpeck))
			std::erase_if(triangles, isSpeck);
	}
};

} // namespace

std::vector<SimplerMesh> Simplify(const ModelMesh& mesh, const std::vector<float>& errors) {
	std::vector<SimplerMesh> levels;
	Simplifier simplifier(mesh);
	size_t before = mesh.TriangleCount();
	for (float error : errors) {
		simplifier.ReduceTo(error);
		if (float(simplifier.TriangleCount()) > 0.9f * float(before))
			continue;
		before = simplifier.TriangleCount();
		levels.push_back({error, simplifier.Result(mesh.bounds)});
	}
	return levels;
}
