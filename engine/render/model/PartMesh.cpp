#include "engine/render/model/PartMesh.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>

using namespace glm;

static constexpr float fullTurn = two_pi<float>(), quarterTurn = half_pi<float>();

PartWriter::PartWriter(ModelMesh& mesh, const ModelPart& part, Dice& dice, Detail detail) : part(part), detail(detail), mesh(mesh), dice(dice) {
	normals = transpose(inverse(mat3(part.toModel)));
	isMirrored = determinant(normals) < 0;
	NewTint();
}

unsigned PartWriter::Add(vec3 position, vec3 normal) {
	ModelVertex vertex{};
	vertex.position = MovedBy(part.toModel, position);
	const vec3 n = normalize(normals * normal) * 127.f;
	vec3 colour = part.colour;
	if (part.hasTop)
		colour = mix(part.colour, part.topColour, clamp((position.y - bottom) / (top - bottom), 0.f, 1.f));
	colour = clamp(colour * tint, 0.f, 1.f) * 255.f;
	for (int i = 0; i < 3; i++) {
		vertex.normal[i] = int8_t(std::lround(clamp(n[i], -127.f, 127.f)));
		vertex.colour[i] = uint8_t(colour[i]);
	}
	vertex.colour[3] = 255;
	vertex.slot = uint8_t(part.slot);
	vertex.joint = uint8_t(part.joint);
	vertex.gloss = uint8_t(part.gloss * 255);
	vertex.glow = part.room > 0 ? uint8_t(128 + part.room * 127) : uint8_t(part.glow * 127);
	vertex.fog = uint8_t(part.fog * 255);
	mesh.vertices.push_back(vertex);
	return unsigned(mesh.vertices.size() - 1);
}

void PartWriter::Triangle(unsigned a, unsigned b, unsigned c) {
	if (isMirrored)
		std::swap(b, c);
	mesh.indices.insert(mesh.indices.end(), {a, b, c});
}

void PartWriter::Quad(unsigned a, unsigned b, unsigned c, unsigned d) {
	Triangle(a, b, c);
	Triangle(a, c, d);
}

// ---- boxes

// Adds a box of 24 vertices and 44 triangles. Each vertex has the normal of its face, so that the bevels look round.
static void AddBevelBox(PartWriter& writer, vec3 half, float bevel) {
	struct Corner { int corner, axis; };
	unsigned ids[8][3];
	vec3 positions[8][3];
	for (int corner = 0; corner < 8; corner++)
		for (int axis = 0; axis < 3; axis++) {
			vec3 normal(0), &position = positions[corner][axis];
			normal[axis] = corner >> axis & 1 ? 1 : -1;
			for (int c = 0; c < 3; c++)
				position[c] = (corner >> c & 1 ? 1.f : -1.f) * (c == axis ? half[c] : half[c] - bevel);
			ids[corner][axis] = writer.Add(position, normal);
		}
	const auto addTriangle = [&](Corner a, Corner b, Corner c, vec3 outwards) {
		const vec3 p = positions[a.corner][a.axis], q = positions[b.corner][b.axis], r = positions[c.corner][c.axis];
		if (dot(cross(q - p, r - p), outwards) < 0)
			std::swap(b, c);
		writer.Triangle(ids[a.corner][a.axis], ids[b.corner][b.axis], ids[c.corner][c.axis]);
	};
	for (int axis = 0; axis < 3; axis++) {
		const int axis1 = (axis + 1) % 3, axis2 = (axis + 2) % 3, u = 1 << axis1, v = 1 << axis2, up = 1 << axis;
		for (int side = 0; side < 2; side++) { // the two faces across this axis
			const int o = side ? up : 0;
			vec3 normal(0);
			normal[axis] = side ? 1 : -1;
			addTriangle({o, axis}, {o | u, axis}, {o | u | v, axis}, normal);
			addTriangle({o, axis}, {o | u | v, axis}, {o | v, axis}, normal);
		}
		for (int k = 0; k < 4; k++) { // the four edges along this axis
			const int o = (k & 1 ? u : 0) | (k & 2 ? v : 0);
			vec3 normal(0);
			normal[axis1] = k & 1 ? 1 : -1;
			normal[axis2] = k & 2 ? 1 : -1;
			addTriangle({o, axis1}, {o | up, axis1}, {o | up, axis2}, normal);
			addTriangle({o, axis1}, {o | up, axis2}, {o, axis2}, normal);
		}
	}
	for (int k = 0; k < 8; k++)
		addTriangle({k, 0}, {k, 1}, {k, 2}, vec3(k & 1 ? 1 : -1, k & 2 ? 1 : -1, k & 4 ? 1 : -1));
}

// Returns the grid lines over one side of a box: close together in the round rims, and at most 1.3 m apart between them.
static std::vector<float> RoundBoxLines(float half, float bevel) {
	if (bevel <= 0)
		return {-half, half};
	constexpr float widest = 1.3f;
	std::vector<float> lines;
	for (int k = 2; k >= 0; k--)
		lines.push_back(-half + bevel * (1 - std::tan(float(k) * fullTurn / 16)));
	const int steps = std::max(1, int(std::ceil(2 * (half - bevel) / widest)));
	for (int k = 1; k < steps; k++)
		lines.push_back(-half + bevel + 2 * (half - bevel) * float(k) / float(steps));
	for (int k = 0; k <= 2; k++)
		lines.push_back(half - bevel * (1 - std::tan(float(k) * fullTurn / 16)));
	return lines;
}

// Adds a box with truly round rims, for large bevels such as those of hay bales. A bevel of 0 gives six plain faces.
static void AddRoundBox(PartWriter& writer, vec3 half, float bevel) {
	for (int axis = 0; axis < 3; axis++)
		for (int side = -1; side <= 1; side += 2) {
			const int u = (axis + 1) % 3, v = (axis + 2) % 3;
			const std::vector<float> columns = RoundBoxLines(half[u], bevel), rows = RoundBoxLines(half[v], bevel);
			unsigned first = 0;
			for (size_t i = 0; i < columns.size(); i++)
				for (size_t j = 0; j < rows.size(); j++) {
					vec3 position, normal(0);
					position[axis] = float(side) * half[axis];
					position[u] = columns[i];
					position[v] = rows[j];
					normal[axis] = float(side);
					if (bevel > 0) {
						const vec3 core = clamp(position, -(half - bevel), half - bevel);
						normal = normalize(position - core);
						position = core + normal * bevel;
					}
					const unsigned id = writer.Add(position, normal);
					if (i + j == 0)
						first = id;
				}
			const unsigned n = unsigned(rows.size());
			for (unsigned i = 0; i + 1 < columns.size(); i++)
				for (unsigned j = 0; j + 1 < n; j++) {
					const unsigned a = first + i * n + j;
					if (side > 0)
						writer.Quad(a, a + n, a + n + 1, a + 1);
					else
						writer.Quad(a, a + 1, a + n + 1, a + n);
				}
		}
}

static void AddBox(PartWriter& writer) {
	constexpr float widestPlainBevel = 0.065f, widestFarEdge = 0.12f;
	const vec3 half = writer.part.size * 0.5f;
	float bevel = min(writer.part.bevel, min(half.x, min(half.y, half.z)) * 0.98f);
	if (writer.detail == Detail::Far && bevel < widestFarEdge)
		bevel = 0;
	writer.bottom = -half.y;
	writer.top = half.y;
	if (bevel > 0 && writer.part.bevel <= widestPlainBevel)
		AddBevelBox(writer, half, bevel);
	else
		AddRoundBox(writer, half, bevel);
}

// ---- round things

static int SegmentsOf(const PartWriter& writer, int usual) {
	const int segments = writer.part.segments ? writer.part.segments : usual;
	const bool isWhole = writer.part.arc.x == writer.part.arc.y; // false: an arc runs from one numbered segment to another, so none may be left out
	return writer.detail == Detail::Far && isWhole ? std::min(segments, std::max(4, segments * 6 / 10)) : segments;
}

struct Ring {
	float radius, y;
	vec2 normal; // x: outwards, y: up
};

static void AddRings(PartWriter& writer, const std::vector<Ring>& rings, int segments, mat3 turn = mat3(1), vec3 at = vec3(0)) {
	const float step = fullTurn / float(segments);
	const ivec2 arc = writer.part.arc;
	if (arc.y > arc.x)
		segments = arc.y - arc.x;
	unsigned first = 0;
	for (size_t i = 0; i < rings.size(); i++)
		for (int s = 0; s <= segments; s++) {
			const Ring& ring = rings[i];
			const float angle = float(arc.x + s) * step, c = std::cos(angle), d = std::sin(angle);
			const vec3 normal = turn * vec3(ring.normal.x * c, ring.normal.y, ring.normal.x * d);
			const unsigned id = writer.Add(at + turn * vec3(ring.radius * c, ring.y, ring.radius * d), normal);
			if (i == 0 && s == 0)
				first = id;
		}
	for (size_t i = 0; i + 1 < rings.size(); i++) {
		if (rings[i].radius == rings[i + 1].radius && rings[i].y == rings[i + 1].y)
			continue; // two rings at the same place form a sharp edge and need no triangles
		for (int s = 0; s < segments; s++) {
			const unsigned a = first + unsigned(i) * unsigned(segments + 1) + unsigned(s), b = a + unsigned(segments) + 1;
			if (rings[i + 1].radius > 1e-5f)
				writer.Triangle(a, b, b + 1);
			if (rings[i].radius > 1e-5f)
				writer.Triangle(a, b + 1, a + 1);
		}
	}
}

// Returns the rings of a lathe. Sharp corners of the outline, over about 70 degrees, get two rings with different normals.
static std::vector<Ring> OutlineRings(const std::vector<vec2>& outline) {
	constexpr float sharp = 0.35f;
	std::vector<Ring> rings;
	const size_t count = outline.size();
	for (size_t i = 0; i < count; i++) {
		const vec2 p = outline[i], before = i ? p - outline[i - 1] : vec2(0), after = i + 1 < count ? outline[i + 1] - p : vec2(0);
		vec2 normal0(before.y, -before.x), normal1(after.y, -after.x);
		const float length0 = length(normal0), length1 = length(normal1);
		if (length0 > 0) normal0 /= length0;
		if (length1 > 0) normal1 /= length1;
		if (length0 > 0 && length1 > 0 && dot(normal0, normal1) < sharp) {
			rings.push_back({p.x, p.y, normal0});
			rings.push_back({p.x, p.y, normal1});
			continue;
		}
		vec2 normal = normalize(normal0 * length0 * length0 + normal1 * length1 * length1);
		const bool isOnAxis = p.x < 1e-5f;
		if (length0 == 0 && isOnAxis && std::abs(normal1.y) < 0.9f) normal = vec2(0, -1);
		if (length1 == 0 && isOnAxis && std::abs(normal0.y) < 0.9f) normal = vec2(0, 1);
		rings.push_back({p.x, p.y, normal});
	}
	return rings;
}

static void AddBall(PartWriter& writer) {
	const vec3 r = writer.part.size * 0.5f;
	const float largest = max(r.x, max(r.y, r.z));
	const int segments = SegmentsOf(writer, largest < 0.015f ? 6 : largest < 0.03f ? 7 : largest < 0.12f ? 10 : 16);
	const int layers = segments / 2 + 1;
	writer.bottom = -r.y;
	writer.top = r.y;
	unsigned first = 0;
	for (int i = 0; i <= layers; i++)
		for (int s = 0; s <= segments; s++) {
			const float up = -quarterTurn + float(i) * fullTurn / 2 / float(layers), around = float(s) * fullTurn / float(segments);
			const vec3 direction(std::cos(up) * std::cos(around), std::sin(up), std::cos(up) * std::sin(around));
			const unsigned id = writer.Add(direction * r, direction / r);
			if (i == 0 && s == 0)
				first = id;
		}
	for (int i = 0; i < layers; i++)
		for (int s = 0; s < segments; s++) {
			const unsigned a = first + unsigned(i * (segments + 1) + s), b = a + unsigned(segments) + 1;
			if (i < layers - 1) writer.Triangle(a, b, b + 1);
			if (i > 0) writer.Triangle(a, b + 1, a + 1);
		}
}

static void AddLimb(PartWriter& writer) {
	const ModelPart& part = writer.part;
	vec3 along = part.to - part.from;
	const float height = max(length(along), 1e-5f);
	along /= height;
	const vec3 side = normalize(cross(std::abs(along.y) > 0.9f ? vec3(1, 0, 0) : vec3(0, 1, 0), along));
	const float slope = std::asin(clamp((part.radius - part.endRadius) / height, -0.99f, 0.99f));
	const int segments = SegmentsOf(writer, part.radius < 0.02f ? 5 : part.radius < 0.06f ? 8 : 12);
	const int layers = part.radius < 0.02f || writer.detail == Detail::Far ? 1 : part.radius < 0.06f ? 2 : 3;
	std::vector<Ring> rings;
	for (int i = 0; i <= layers; i++) {
		const float a = mix(-quarterTurn, slope, float(i) / float(layers));
		rings.push_back({i ? part.radius * std::cos(a) : 0, part.radius * std::sin(a), vec2(std::cos(a), std::sin(a))});
	}
	for (int i = 0; i <= layers; i++) {
		const float a = mix(slope, quarterTurn, float(i) / float(layers));
		rings.push_back({i < layers ? part.endRadius * std::cos(a) : 0, height + part.endRadius * std::sin(a), vec2(std::cos(a), std::sin(a))});
	}
	writer.bottom = min(part.from.y, part.to.y);
	writer.top = max(part.from.y, part.to.y) + 1e-4f;
	AddRings(writer, rings, segments, mat3(side, along, cross(side, along)), part.from);
}

static Bounds OutlineBounds(const std::vector<vec2>& outline) {
	Bounds bounds;
	for (const vec2 point : outline)
		bounds.Add(vec3(point, 0));
	return bounds;
}

static void AddLathe(PartWriter& writer) {
	const Bounds bounds = OutlineBounds(writer.part.outline);
	writer.bottom = bounds.low.y;
	writer.top = bounds.high.y;
	const float widest = bounds.high.x;
	AddRings(writer, OutlineRings(writer.part.outline), SegmentsOf(writer, widest < 0.05f ? 9 : widest < 0.4f ? 14 : 22));
}

// ---- flat outlines with a thickness

static float Cross(vec2 o, vec2 a, vec2 b) {
	return (a.x - o.x) * (b.y - o.y) - (a.y - o.y) * (b.x - o.x);
}

// Splits an outline, given anticlockwise, into triangles: it cuts off one corner after the other ("ear clipping").
static std::vector<uvec3> SplitIntoTriangles(const std::vector<vec2>& points) {
	std::vector<uvec3> triangles;
	std::vector<unsigned> left(points.size());
	for (unsigned i = 0; i < left.size(); i++)
		left[i] = i;
	const auto isEar = [&](size_t i) {
		const size_t count = left.size();
		const unsigned ia = left[(i + count - 1) % count], ib = left[i], ic = left[(i + 1) % count];
		const vec2 a = points[ia], b = points[ib], c = points[ic];
		if (Cross(a, b, c) <= 0 && count > 3)
			return false;
		for (const unsigned k : left)
			if (k != ia && k != ib && k != ic && Cross(a, b, points[k]) > 0 && Cross(b, c, points[k]) > 0 && Cross(c, a, points[k]) > 0)
				return false;
		triangles.emplace_back(ia, ib, ic);
		return true;
	};
	while (left.size() > 2) {
		size_t ear = 0;
		while (ear < left.size() && !isEar(ear))
			ear++;
		if (ear == left.size())
			break;
		left.erase(left.begin() + long(ear));
	}
	return triangles;
}

// Returns the outline anticlockwise and without double points.
static std::vector<vec2> CleanOutline(const std::vector<vec2>& points) {
	std::vector<vec2> clean;
	float area = 0;
	for (size_t i = 0; i < points.size(); i++) {
		const vec2 a = points[i], b = points[(i + 1) % points.size()];
		area += a.x * b.y - b.x * a.y;
		if (length(a - b) > 1e-4f)
			clean.push_back(a);
	}
	if (area < 0)
		std::ranges::reverse(clean);
	return clean;
}

static void AddCutPiece(PartWriter& writer, const std::vector<vec2>& outline, float half, float bevel) {
	const std::vector<vec2> points = CleanOutline(outline);
	const size_t count = points.size();
	if (count < 3)
		return;
	std::vector<vec2> edges(count), corners(count), inner(count); // normals of edges and corners; the outline inside the bevel
	for (size_t i = 0; i < count; i++) {
		const vec2 along = normalize(points[(i + 1) % count] - points[i]);
		edges[i] = vec2(along.y, -along.x);
	}
	for (size_t i = 0; i < count; i++) {
		corners[i] = normalize(edges[(i + count - 1) % count] + edges[i] + vec2(1e-7f));
		inner[i] = points[i] - corners[i] * (bevel / max(0.4f, dot(corners[i], edges[i])));
	}
	constexpr float soft = 0.7f;
	const vec3 front(0, 0, 1);
	const bool isSheet = half <= 0; // it has two faces and no sides
	for (size_t i = 0; i < count && !isSheet; i++) {
		const size_t j = (i + 1) % count;
		const vec3 normal0(dot(edges[(i + count - 1) % count], edges[i]) > soft ? corners[i] : edges[i], 0);
		const vec3 normal1(dot(edges[j], edges[i]) > soft ? corners[j] : edges[i], 0);
		const unsigned a = writer.Add(vec3(points[i], half - bevel), normal0), b = writer.Add(vec3(points[j], half - bevel), normal1);
		const unsigned c = writer.Add(vec3(points[j], bevel - half), normal1), d = writer.Add(vec3(points[i], bevel - half), normal0);
		writer.Quad(d, c, b, a);
		if (bevel <= 0)
			continue;
		const unsigned e = writer.Add(vec3(inner[i], half), front), f = writer.Add(vec3(inner[j], half), front);
		writer.Quad(a, b, f, e);
		const unsigned g = writer.Add(vec3(inner[i], -half), -front), h = writer.Add(vec3(inner[j], -half), -front);
		writer.Quad(c, d, g, h);
	}
	std::vector<unsigned> fronts, backs;
	for (const vec2 point : inner) {
		fronts.push_back(writer.Add(vec3(point, half), front));
		backs.push_back(writer.Add(vec3(point, -half), -front));
	}
	for (const uvec3 t : SplitIntoTriangles(inner)) {
		writer.Triangle(fronts[t.x], fronts[t.y], fronts[t.z]);
		writer.Triangle(backs[t.x], backs[t.z], backs[t.y]);
	}
}

static std::vector<vec2> KeepSide(const std::vector<vec2>& points, float x, float side) {
	std::vector<vec2> kept;
	for (size_t i = 0; i < points.size(); i++) {
		const vec2 a = points[i], b = points[(i + 1) % points.size()];
		const bool hasA = (a.x - x) * side >= 0, hasB = (b.x - x) * side >= 0;
		if (hasA)
			kept.push_back(a);
		if (hasA != hasB)
			kept.push_back(mix(a, b, (x - a.x) / (b.x - a.x)));
	}
	return kept;
}

static void AddCut(PartWriter& writer) {
	const ModelPart& part = writer.part;
	const Bounds bounds = OutlineBounds(part.outline);
	const float bevel = writer.detail == Detail::Far ? 0 : part.bevel;
	writer.bottom = bounds.low.y;
	writer.top = bounds.high.y;
	if (part.boards < 2)
		return AddCutPiece(writer, part.outline, part.size.z * 0.5f, bevel);
	for (int i = 0; i < part.boards; i++) { // cuts a wall of boards into strips, each with its own tint
		const float left = mix(bounds.low.x, bounds.high.x, float(i) / float(part.boards));
		const float right = mix(bounds.low.x, bounds.high.x, float(i + 1) / float(part.boards));
		writer.NewTint();
		AddCutPiece(writer, KeepSide(KeepSide(part.outline, left, 1), right, -1), part.size.z * 0.5f, bevel);
	}
}

Bounds AddPart(ModelMesh& mesh, const ModelPart& part, Dice& dice, Detail detail) {
	PartWriter writer(mesh, part, dice, detail);
	const size_t first = mesh.vertices.size();
	switch (part.shape) {
	case ModelShape::Box: AddBox(writer); break;
	case ModelShape::Ball: AddBall(writer); break;
	case ModelShape::Limb: AddLimb(writer); break;
	case ModelShape::Lathe: AddLathe(writer); break;
	case ModelShape::Cut: AddCut(writer); break;
	}
	Bounds bounds;
	for (size_t i = first; i < mesh.vertices.size(); i++)
		bounds.Add(mesh.vertices[i].position);
	return bounds;
}
