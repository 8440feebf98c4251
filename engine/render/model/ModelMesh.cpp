#include "engine/render/model/ModelMesh.h"

#include "engine/render/model/PartDistance.h"
#include "engine/render/model/SkinMesh.h"

#include <algorithm>

using namespace glm;

namespace {

class Builder {
public:
	Builder(const ModelText& model, Detail detail) : model(model), detail(detail) {}
	ModelMesh Build();

private:
	// A part that can hide and shade others.
	struct Solid {
		const ModelPart* part;
		Bounds bounds;
		int owner; // the parts of one skin have the same owner, and don't hide each other
		bool hides;
	};

	void AddParts();
	void AddSkins();
	void RemoveHidden();
	void MeasureGaps();
	void ShadeCorners();
	void SortBySlot();
	bool IsHidden(const ModelVertex* const corners[3], int owner) const;
	float SkyAt(const ModelVertex& vertex, float reach, bool hasFloor);

	const ModelText& model;
	const Detail detail;
	ModelMesh mesh;
	std::vector<Solid> solids;
	std::vector<int> owners; // by vertex, see Solid::owner
	int owner = 0;
	std::vector<const Solid*> near;
};

ModelMesh Builder::Build() {
	AddParts();
	AddSkins();
	RemoveHidden();
	MeasureGaps();
	if (model.hasCornerShade)
		ShadeCorners();
	SortBySlot();
	for (const ModelVertex& vertex : mesh.vertices)
		mesh.bounds.Add(vertex.position * model.size);
	if (mesh.vertices.empty())
		mesh.bounds = {vec3(0), vec3(0)};
	return std::move(mesh);
}

void Builder::AddParts() {
	Dice dice;
	for (const ModelPart& part : model.parts) {
		if (part.blend > 0 || part.isPatch)
			continue;
		const Bounds bounds = AddPart(mesh, part, dice, detail);
		owners.resize(mesh.vertices.size(), ++owner);
		solids.push_back({&part, bounds, owner, part.boards < 2});
	}
}

void Builder::AddSkins() {
	std::map<int, std::vector<const ModelPart*>> skins;
	for (const ModelPart& part : model.parts)
		if (part.blend > 0 && !part.isPatch)
			skins[part.skin].push_back(&part);
	for (const auto& [skin, parts] : skins) {
		const std::vector<unsigned> others = std::move(mesh.indices); // set aside, so that patches cut only this skin
		mesh.indices.clear();
		AddSkin(mesh, parts, detail);
		for (const ModelPart& part : model.parts)
			if (part.isPatch && part.skin == skin)
				CutPatch(mesh, part);
		mesh.indices.insert(mesh.indices.begin(), others.begin(), others.end());
		owners.resize(mesh.vertices.size(), ++owner);
		for (const ModelPart* part : parts) {
			ModelMesh unused;
			Dice dice;
			solids.push_back({part, AddPart(unused, *part, dice, Detail::Near), owner, part->bumps.x <= 0});
		}
	}
}

// ---- triangles inside other parts

// Moves the corners of a triangle at a lathe's flat end forwards and off the rim, into the shape that the end touches. Otherwise IsHidden()
// would keep an end that nobody can see.
static void MoveOffEnd(const ModelPart& part, vec3 (&points)[3]) {
	constexpr float inwards = 0.1f, forwards = 0.006f; // share of the way to the triangle's middle; metres
	const vec3 across = cross(points[1] - points[0], points[2] - points[0]), axis = vec3(part.toModel[1]);
	if (part.shape != ModelShape::Lathe || part.blend > 0 || std::abs(dot(across, axis)) <= 0.999f * length(across) * length(axis))
		return;
	const vec3 middle = (points[0] + points[1] + points[2]) / 3.f;
	for (vec3& point : points)
		point = mix(point, middle, inwards) + normalize(across) * forwards;
}

// Returns whether a triangle lies inside another part of the same joint or, if it belongs to an eye, inside the head.
bool Builder::IsHidden(const ModelVertex* const corners[3], int owner) const {
	const int jointIndex = corners[0]->joint;
	const ModelJoint& joint = model.joints[size_t(jointIndex)];
	const bool isEye = joint.name == "eyes";
	vec3 points[3] = {corners[0]->position, corners[1]->position, corners[2]->position};
	MoveOffEnd(*solids[size_t(owner) - 1].part, points); // for a skin, this is a part of some skin, and those have no ends
	// The middles of its sides tell whether the triangle crosses a hollow, such as the opening of a frame.
	const vec3 middles[] = {(points[0] + points[1]) / 2.f, (points[1] + points[2]) / 2.f, (points[2] + points[0]) / 2.f};
	for (const Solid& solid : solids) {
		const bool isInHead = isEye && solid.part->joint == joint.parent;
		if (!solid.hides || solid.owner == owner || (solid.part->joint != jointIndex && !isInHead))
			continue;
		const auto isInside = [&](vec3 point) { return solid.bounds.IsNear(point, 0) && DistanceTo(*solid.part, point) < (isInHead ? -0.001f : -0.004f); };
		if (std::ranges::all_of(points, isInside) && std::ranges::all_of(middles, isInside))
			return true;
	}
	return false;
}

void Builder::RemoveHidden() {
	ModelMesh kept;
	std::vector<int> keptOwners, newIndices(mesh.vertices.size(), -1);
	for (size_t t = 0; t < mesh.indices.size(); t += 3) {
		const unsigned* const triangle = &mesh.indices[t];
		const ModelVertex* const corners[3] = {&mesh.vertices[triangle[0]], &mesh.vertices[triangle[1]], &mesh.vertices[triangle[2]]};
		if (IsHidden(corners, owners[triangle[0]]))
			continue;
		for (int k = 0; k < 3; k++) {
			int& index = newIndices[triangle[k]];
			if (index < 0) {
				index = int(kept.vertices.size());
				kept.vertices.push_back(*corners[k]);
				keptOwners.push_back(owners[triangle[k]]);
			}
			kept.indices.push_back(unsigned(index));
		}
	}
	mesh = std::move(kept);
	owners = std::move(keptOwners);
}

// ---- what lies close below a surface

// Returns whether a part has almost the colour of a vertex, and both or neither of them are lit like rooms at night.
static bool IsAlike(const ModelVertex& vertex, const ModelPart& part) {
	const auto isNear = [&](vec3 colour) {
		const vec3 gap = abs(vec3(vertex.colour[0], vertex.colour[1], vertex.colour[2]) / 255.f - colour);
		return max(gap.x, max(gap.y, gap.z)) < 0.1f;
	};
	return (isNear(part.colour) || (part.hasTop && isNear(part.topColour))) && (vertex.glow >= 128) == (part.room > 0);
}

// Returns for each vertex a place near it on its largest triangle. A plate may reach beyond what lies below it, so that there is nothing
// below its corners.
static std::vector<vec3> InnerPlaces(const ModelMesh& mesh) {
	constexpr float inwards = 0.1f; // share of the way to the triangle's middle
	std::vector<vec3> places(mesh.vertices.size());
	std::vector<float> largest(mesh.vertices.size(), -1);
	for (size_t t = 0; t < mesh.indices.size(); t += 3) {
		const auto at = [&](size_t k) { return mesh.vertices[mesh.indices[t + k]].position; };
		const vec3 middle = (at(0) + at(1) + at(2)) / 3.f;
		const float area = length(cross(at(1) - at(0), at(2) - at(0)));
		for (size_t k = 0; k < 3; k++)
			if (const unsigned vertex = mesh.indices[t + k]; area > largest[vertex]) {
				largest[vertex] = area;
				places[vertex] = mix(at(k), middle, inwards);
			}
	}
	return places;
}

// Fills ModelMesh::gaps. From each vertex, it goes down against the normal until it meets a part that looks different.
void Builder::MeasureGaps() {
	constexpr float deepest = 0.15f, touching = 0.0005f; // metres
	constexpr int steps = 6;
	mesh.gaps.assign(mesh.vertices.size(), 1e9f);
	const std::vector<vec3> places = InnerPlaces(mesh);
	for (size_t i = 0; i < mesh.vertices.size(); i++) {
		const ModelVertex& vertex = mesh.vertices[i];
		const vec3 normal = vec3(vertex.normal[0], vertex.normal[1], vertex.normal[2]) / 127.f;
		float& gap = mesh.gaps[i];
		for (const Solid& solid : solids) {
			if (solid.owner == owners[i] || !solid.bounds.IsNear(places[i], min(gap, deepest)) || IsAlike(vertex, *solid.part))
				continue;
			float depth = 0, away = DistanceTo(*solid.part, places[i]);
			for (int step = 0; step < steps && away > touching && depth + away < min(gap, deepest); step++) {
				depth += away;
				away = DistanceTo(*solid.part, places[i] - normal * depth);
			}
			if (depth > 0 && away <= touching)
				gap = depth;
		}
	}
}

// ---- soft shade in corners

// Returns how much sky a vertex sees, 0 to 1. It looks for surfaces at four distances along the normal: the nearer, the darker.
float Builder::SkyAt(const ModelVertex& vertex, float reach, bool hasFloor) {
	const vec3 normal = vec3(vertex.normal[0], vertex.normal[1], vertex.normal[2]) / 127.f;
	near.clear();
	for (const Solid& solid : solids) // leaves out parts around the vertex itself, which would make dark seams
		if (solid.bounds.IsNear(vertex.position, reach * 2) && DistanceTo(*solid.part, vertex.position) > -0.003f)
			near.push_back(&solid);
	float shade = 0, weights = 0;
	for (const float step : {0.12f, 0.3f, 0.6f, 1.f}) {
		const float distance = step * reach, weight = 1.3f - step;
		const vec3 point = vertex.position + normal * distance;
		float nearest = hasFloor ? max(point.y, 0.f) + distance * 0.15f : 1e9f;
		for (const Solid* solid : near)
			if (solid->bounds.IsNear(point, min(distance, nearest)))
				nearest = min(nearest, DistanceTo(*solid->part, point));
		shade += weight * clamp((distance - nearest) / distance, 0.f, 1.f);
		weights += weight;
	}
	return clamp(1.07f - 0.74f * shade / weights, 0.f, 1.f);
}

void Builder::ShadeCorners() {
	Bounds bounds;
	for (const ModelVertex& vertex : mesh.vertices)
		bounds.Add(vertex.position);
	const float reach = clamp(length(bounds.Size()) * 0.25f, 0.05f, 0.45f);
	const bool hasFloor = bounds.low.y > -0.02f && bounds.low.y < 0.1f;
	for (ModelVertex& vertex : mesh.vertices)
		vertex.colour[3] = uint8_t(SkyAt(vertex, reach, hasFloor) * 255);
}

// ---- materials

void Builder::SortBySlot() {
	int slots = 1;
	for (const ModelVertex& vertex : mesh.vertices)
		slots = max(slots, vertex.slot + 1);
	std::vector<unsigned> sorted;
	sorted.reserve(mesh.indices.size());
	for (int slot = 0; slot < slots; slot++) {
		mesh.slotStarts.push_back(unsigned(sorted.size()));
		for (size_t t = 0; t < mesh.indices.size(); t += 3)
			if (mesh.vertices[mesh.indices[t]].slot == slot)
				sorted.insert(sorted.end(), &mesh.indices[t], &mesh.indices[t] + 3);
	}
	mesh.slotStarts.push_back(unsigned(sorted.size()));
	mesh.indices = std::move(sorted);
}

} // namespace

ModelMesh BuildMesh(const ModelText& model, Detail detail) {
	return Builder(model, detail).Build();
}
