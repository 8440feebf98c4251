/*
 * Builds one skin from several model parts and cuts coloured patches into finished triangles.
 * AddSkin does its work in the constructor of SkinMaker: it samples a distance field on a grid,
 * puts a vertex in each crossed cell and joins the vertices of neighbouring cells. CutPatch uses
 * PatchCutter in the same way, which rewrites the index list triangle by triangle and appends
 * vertices. Both treat negative distances as inside, and both leave their result in the mesh they
 * were given.
 */
#include "engine/render/model/SkinMesh.h"

#include "engine/render/model/PartDistance.h"

#include <map>

using namespace glm;

namespace {

// Returns the smaller distance, with a soft transition where both are nearly equal. `blend` is its width.
float Melt(float a, float b, float blend) {
	// h is 1 where both distances are equal and 0 once they differ by `blend` or more, so distant
	// parts don't affect each other. With a = b = 0.1 and blend = 0.2 the result is 0.1 - 0.05 =
	// 0.05, which fills the seam between two parts. `blend` is a divisor and must be above zero.
	const float h = max(blend - std::abs(a - b), 0.f) / blend;
	return min(a, b) - h * h * blend * 0.25f;
}

// Builds the common surface of several parts. It computes the distance to them at each point of a grid, adds a vertex in each cell that
// the surface crosses, and moves that vertex exactly onto the surface.
class SkinMaker {
public:
	// The order matters: the grid's size decides how many distances there are, the vertices need
	// the distances, and the faces need the vertices. `parts` must hold at least one part, because
	// the first is read here.
	SkinMaker(ModelMesh& mesh, const std::vector<const ModelPart*>& parts, Detail detail) : mesh(mesh), parts(parts), first(*parts[0]) {
		MeasureGrid(detail);
		distances.resize(size_t(count.x) * size_t(count.y) * size_t(count.z));
		for (int z = 0; z < count.z; z++)
			for (int y = 0; y < count.y; y++)
				for (int x = 0; x < count.x; x++)
					distances[Index(x, y, z)] = Distance(corner + vec3(x, y, z) * cell);
		AddVertices();
		AddFaces();
	}

private:
	ModelMesh& mesh;
	const std::vector<const ModelPart*>& parts;
	const ModelPart& first;
	// In the order of `parts`, since ColourAt looks them up by the same index.
	std::vector<Bounds> rooms; // bounds of the parts
	vec3 corner{0};
	float cell = 1;
	ivec3 count{0};
	std::vector<float> distances;
	// Has the same layout as `distances`; a cell is found by its lowest corner.
	std::vector<int> vertexIn; // for each grid cell; -1: none

	size_t Index(int x, int y, int z) const { return (size_t(z) * size_t(count.y) + size_t(y)) * size_t(count.x) + size_t(x); }

	float Distance(vec3 p) const {
		// Starts so far away that the first Melt returns the first part's distance unchanged.
		float distance = 1e9f;
		for (const ModelPart* part : parts)
			distance = Melt(distance, DistanceTo(*part, p), first.blend);
		// The product of the sines stays between -1 and 1, so bumps move the distance by at most
		// bumps.x. MeasureGrid widens its margin by that amount.
		if (first.bumps.x > 0)
			distance += first.bumps.x * std::sin(p.x * first.bumps.y) * std::sin(p.y * first.bumps.y + 1) * std::sin(p.z * first.bumps.y + 2);
		return distance;
	}

	// Takes differences across a fifth of a cell to each side, at the price of six calls of
	// Distance. The result points outwards and isn't normalized; PullToSurface needs its real
	// length.
	vec3 Gradient(vec3 p) const {
		const float h = cell * 0.2f;
		const vec3 x(h, 0, 0), y(0, h, 0), z(0, 0, h);
		return vec3(Distance(p + x) - Distance(p - x), Distance(p + y) - Distance(p - y), Distance(p + z) - Distance(p - z)) / (2 * h);
	}

	void MeasureGrid(Detail detail) {
		constexpr float farCell = 1.6f;
		Bounds all;
		for (const ModelPart* part : parts) {
			// The triangles are thrown away; only the bounds that AddPart returns are wanted.
			ModelMesh unused;
			Dice dice;
			rooms.push_back(AddPart(unused, *part, dice, Detail::Near));
			all.Add(rooms.back());
		}
		const vec3 size = all.Size();
		// Without a cell size of its own, a skin gets 20 cells along its longest side: 2 units
		// give cells of 0.1, or 0.16 for Far.
		cell = first.cell > 0 ? first.cell : max(size.x, max(size.y, size.z)) / 20;
		if (detail == Detail::Far)
			cell *= farCell;
		const float margin = cell * 1.6f + first.bumps.x;
		corner = all.low - margin;
		// The conversion cuts off the fraction, so one extra point makes up for that and another
		// closes the last cell. A size of 1 with cells of 0.1 and no bumps gives 1.32 / 0.1 = 13 +
		// 2 = 15 points, whose 14 cells span 1.4.
		count = ivec3((size + margin * 2) / cell) + 2;
	}

	// Finds the middle of the points where the surface cuts the edges of a grid cell. Returns false if it cuts none.
	bool FindCrossing(ivec3 at, vec3& middle) const {
		// Bits 0, 1 and 2 of a corner's number are its x, y and z, so the two corners of an edge
		// differ in one bit.
		static constexpr int edges[12][2] = {{0, 1}, {2, 3}, {4, 5}, {6, 7}, {0, 2}, {1, 3}, {4, 6}, {5, 7}, {0, 4}, {1, 5}, {2, 6}, {3, 7}};
		float d[8];
		int inside = 0;
		for (int k = 0; k < 8; k++) {
			d[k] = distances[Index(at.x + (k & 1), at.y + (k >> 1 & 1), at.z + (k >> 2))];
			inside += d[k] < 0;
		}
		if (inside == 0 || inside == 8)
			return false;
		vec3 sum(0);
		int crossings = 0;
		for (const auto& [from, to] : edges)
			if ((d[from] < 0) != (d[to] < 0)) {
				const vec3 a(from & 1, from >> 1 & 1, from >> 2), b(to & 1, to >> 1 & 1, to >> 2);
				// Distances of -1 and 3 put the cut at 1 / 4 of the edge. The divisor can't be
				// zero, as only one of the two is negative.
				sum += mix(a, b, d[from] / (d[from] - d[to]));
				crossings++;
			}
		middle = sum / float(crossings);
		return true;
	}

	// Each step divides the distance by the slope to estimate where the surface lies; the second
	// corrects what the first missed on curved spots.
	vec3 PullToSurface(vec3 p) const {
		for (int step = 0; step < 2; step++) {
			const vec3 gradient = Gradient(p);
			const float steepness = dot(gradient, gradient);
			// In a nearly flat field the division would throw the point far away, so it stays
			// where it is.
			if (steepness < 0.05f)
				continue;
			const vec3 move = gradient * (Distance(p) / steepness);
			const float l = length(move);
			// At most half a cell per step, so that a vertex stays near its cell and its faces
			// don't fold over.
			p -= l > cell * 0.5f ? move * (cell * 0.5f / l) : move;
		}
		return p;
	}

	// Returns the colour of the skin, which blends the colours of near parts.
	vec3 ColourAt(vec3 p) const {
		vec3 sum(0);
		float weights = 0;
		for (size_t i = 0; i < parts.size(); i++) {
			const ModelPart& part = *parts[i];
			// A part weighs about 1 on its own surface and fades quickly: with a blend of 0.1, a
			// distance of 0.012 leaves roughly 0.37. The last term keeps the sum above zero far
			// from all parts.
			const float weight = std::exp(-max(DistanceTo(part, p), 0.f) / (first.blend * 0.12f + 1e-4f)) + 1e-6f;
			vec3 colour = part.colour;
			if (part.hasTop)
				colour = mix(colour, part.topColour, clamp((p.y - rooms[i].low.y) / rooms[i].Size().y, 0.f, 1.f));
			sum += colour * weight;
			weights += weight;
		}
		return sum / weights;
	}

	void AddVertices() {
		ModelPart plain = first; // without its place, since the positions are in the model's space already
		plain.toModel = mat4(1);
		// ColourAt has already mixed in the top colours of the single parts.
		plain.hasTop = false;
		plain.jitter = 0;
		Dice dice;
		PartWriter writer(mesh, plain, dice, Detail::Near);
		vertexIn.assign(distances.size(), -1);
		for (int z = 0; z < count.z - 1; z++)
			for (int y = 0; y < count.y - 1; y++)
				for (int x = 0; x < count.x - 1; x++) {
					vec3 middle;
					if (!FindCrossing({x, y, z}, middle))
						continue;
					const vec3 p = PullToSurface(corner + (vec3(x, y, z) + middle) * cell), normal = Gradient(p);
					plain.colour = ColourAt(p);
					vertexIn[Index(x, y, z)] = int(writer.Add(p, length(normal) < 1e-4f ? vec3(0, 1, 0) : normal));
				}
	}

	// The corners go around the face in order. Swapping b and d reverses that direction and so
	// turns the face over.
	void AddFace(int a, int b, int c, int d, bool isFlipped) {
		if (a < 0 || b < 0 || c < 0 || d < 0)
			return;
		if (isFlipped)
			std::swap(b, d);
		for (const int i : {a, b, c, a, c, d})
			mesh.indices.push_back(unsigned(i));
	}

	// Adds a face between the four cells around each grid edge that leads from inside to outside.
	void AddFaces() {
		const auto v = [&](int x, int y, int z) { return vertexIn[Index(x, y, z)]; };
		// Starts at 1 because the faces use the cells before this point, and stops early because
		// the edges lead to the point after it.
		for (int z = 1; z < count.z - 1; z++)
			for (int y = 1; y < count.y - 1; y++)
				for (int x = 1; x < count.x - 1; x++) {
					const bool isInside = distances[Index(x, y, z)] < 0;
					// The four cells around an edge along x share its x and differ in y and z; the
					// other two directions work alike. The flip makes faces look outwards
					// whichever end of the edge is inside.
					if (isInside != (distances[Index(x + 1, y, z)] < 0))
						AddFace(v(x, y - 1, z - 1), v(x, y, z - 1), v(x, y, z), v(x, y - 1, z), !isInside);
					if (isInside != (distances[Index(x, y + 1, z)] < 0))
						AddFace(v(x - 1, y, z - 1), v(x - 1, y, z), v(x, y, z), v(x, y, z - 1), !isInside);
					if (isInside != (distances[Index(x, y, z + 1)] < 0))
						AddFace(v(x - 1, y - 1, z), v(x, y - 1, z), v(x, y, z), v(x - 1, y, z), !isInside);
				}
	}
};

// Cuts a patch into a skin and paints it.
class PatchCutter {
public:
	PatchCutter(ModelMesh& mesh, const ModelPart& patch) : mesh(mesh), patch(patch) {
		// CutTriangle appends to mesh.indices, so the old triangles must be read from a separate
		// list.
		const std::vector<unsigned> whole = std::move(mesh.indices);
		mesh.indices.clear();
		for (size_t t = 0; t < whole.size(); t += 3)
			CutTriangle(&whole[t]);
	}

private:
	struct Split { unsigned outside, inside; }; // two vertices at the same point, in the colours of skin and patch
	ModelMesh& mesh;
	const ModelPart& patch;
	// The three maps let neighbouring triangles share results, so a vertex is measured and painted
	// once and an edge is split once.
	std::map<unsigned, bool> isInside;
	std::map<unsigned, unsigned> painted;
	std::map<std::pair<unsigned, unsigned>, Split> splits;

	bool IsInside(unsigned vertex) {
		const auto [known, isNew] = isInside.try_emplace(vertex);
		if (isNew)
			known->second = DistanceTo(patch, mesh.vertices[vertex].position) < 0;
		return known->second;
	}

	// Works on a copy, so the skin's own vertex keeps its colour for triangles outside the patch.
	unsigned AddPainted(ModelVertex vertex) {
		for (int i = 0; i < 3; i++)
			vertex.colour[i] = uint8_t(clamp(patch.colour[i], 0.f, 1.f) * 255);
		mesh.vertices.push_back(vertex);
		return unsigned(mesh.vertices.size() - 1);
	}
	unsigned Painted(unsigned vertex) {
		const auto [known, isNew] = painted.try_emplace(vertex);
		if (isNew)
			known->second = AddPainted(mesh.vertices[vertex]);
		return known->second;
	}

	Split SplitEdge(unsigned a, unsigned b) {
		// Ordered by number, so both triangles at an edge find the same split and no gap opens
		// between them.
		const std::pair<unsigned, unsigned> edge(min(a, b), max(a, b));
		if (const auto known = splits.find(edge); known != splits.end())
			return known->second;
		ModelVertex vertex = mesh.vertices[edge.first];
		const ModelVertex end = mesh.vertices[edge.second];
		const bool startsInside = IsInside(edge.first);
		float low = 0, high = 1;
		// Halves the range 12 times, down to 1/4096 of the edge. `low` stays on the side of the
		// first vertex: for a rim at 0.3 the range becomes 0 to 0.5, then 0.25 to 0.5.
		for (int step = 0; step < 12; step++) {
			const float t = (low + high) / 2;
			const bool isSameSide = (DistanceTo(patch, mix(vertex.position, end.position, t)) < 0) == startsInside;
			(isSameSide ? low : high) = t;
		}
		vertex.position = mix(vertex.position, end.position, low);
		for (int i = 0; i < 3; i++) {
			vertex.normal[i] = int8_t(mix(float(vertex.normal[i]), float(end.normal[i]), low));
			vertex.colour[i] = uint8_t(mix(float(vertex.colour[i]), float(end.colour[i]), low));
		}
		mesh.vertices.push_back(vertex);
		const unsigned outside = unsigned(mesh.vertices.size() - 1);
		return splits[edge] = {outside, AddPainted(vertex)};
	}

	void CutTriangle(const unsigned* corners) {
		const int inside = IsInside(corners[0]) + IsInside(corners[1]) + IsInside(corners[2]);
		if (inside == 0)
			mesh.indices.insert(mesh.indices.end(), corners, corners + 3);
		if (inside == 3)
			for (int k = 0; k < 3; k++)
				mesh.indices.push_back(Painted(corners[k]));
		if (inside == 0 || inside == 3)
			return;
		int alone = 0; // the corner that is alone on its side
		while (IsInside(corners[alone]) != (inside == 1))
			alone++;
		// Keeps the corners in their cyclic order, so the pieces face the same way as the triangle
		// did.
		const unsigned a = corners[alone], b = corners[(alone + 1) % 3], c = corners[(alone + 2) % 3];
		const Split ab = SplitEdge(a, b), ac = SplitEdge(a, c);
		if (inside == 1)
			AddPieces(Painted(a), b, c, {ab.inside, ac.inside}, {ab.outside, ac.outside});
		else
			AddPieces(a, Painted(b), Painted(c), {ab.outside, ac.outside}, {ab.inside, ac.inside});
	}

	// `tip` and `rest` are the same two points on the edges a-b and a-c, in the colours of either
	// side. The tip is one triangle; the four-sided rest becomes two.
	void AddPieces(unsigned a, unsigned b, unsigned c, uvec2 tip, uvec2 rest) {
		mesh.indices.insert(mesh.indices.end(), {a, tip.x, tip.y, rest.x, b, c, rest.x, c, rest.y});
	}
};

} // namespace

void AddSkin(ModelMesh& mesh, const std::vector<const ModelPart*>& parts, Detail detail) {
	SkinMaker(mesh, parts, detail);
}

// Cuts whatever triangles the mesh holds at this moment, so anything added later stays unpainted.
void CutPatch(ModelMesh& mesh, const ModelPart& patch) {
	PatchCutter(mesh, patch);
}
