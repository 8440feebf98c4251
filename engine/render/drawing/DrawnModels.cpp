/*
 * Turns loaded models into what drawing needs. The constructor of DrawnModel measures a model
 * once: its enclosing ball, foot, room, lamps and resting pose. Its meshes go to the graphics card
 * only when Mesh() first asks for that level of detail, and DrawnModels::Find() keeps one
 * DrawnModel for each name.
 */
#include "engine/render/drawing/DrawnModels.h"

#include "engine/render/model/ModelPose.h"
#include "engine/render/model/PartMesh.h"

#include <algorithm>
#include <cstddef>

static constexpr glm::vec3 smallestRoom(3.5f, 2, 3.5f); // metres; smaller models aren't buildings
static constexpr float footHeight = 0.25f; // metres
static constexpr float roundest = 1.5f; // a thing is round if no vertex lies farther out, seen from above; a circle has 1, the corner of a box 2
static constexpr float highestFloor = 0.2f; // metres; lower things, such as roads with their markings, are lit by lamps like the ground
static constexpr float lampGlow = 0.74f; // least glow of a lamp
static constexpr float lowestLamp = 2, smallestLamp = 0.15f; // metres; lower or smaller ones don't light the ground
static constexpr float bulbGap = 1.2f; // metres; bulbs that hang closer together light the ground as one lamp

DrawnMesh::DrawnMesh(const ModelMesh& mesh, float error) : slotStarts(mesh.slotStarts), error(error) {
	glGenVertexArrays(1, &vertexArray);
	glBindVertexArray(vertexArray);
	glGenBuffers(2, buffers);
	glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
	glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(mesh.vertices.size() * sizeof(ModelVertex)), mesh.vertices.data(), GL_STATIC_DRAW);
	glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
	glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(mesh.indices.size() * sizeof(unsigned)), mesh.indices.data(), GL_STATIC_DRAW);
	const auto attribute = [](GLuint index, int size, GLenum type, bool isNormalized, std::size_t offset) {
		glEnableVertexAttribArray(index);
		glVertexAttribPointer(index, size, type, isNormalized, sizeof(ModelVertex), reinterpret_cast<void*>(offset));
	};
	// Normals arrive in the shader as whole numbers; colours and joints are divided by 255, so
	// joint 3 arrives as 3 / 255.
	attribute(0, 3, GL_FLOAT, false, offsetof(ModelVertex, position));
	attribute(1, 4, GL_BYTE, false, offsetof(ModelVertex, normal));
	attribute(2, 4, GL_UNSIGNED_BYTE, true, offsetof(ModelVertex, colour));
	attribute(3, 4, GL_UNSIGNED_BYTE, true, offsetof(ModelVertex, joint));
}

DrawnMesh::~DrawnMesh() {
	glDeleteVertexArrays(1, &vertexArray);
	glDeleteBuffers(2, buffers);
}

// True if the joints do nothing but scale by the model's size, so that the model can be drawn
// without a pose.
static bool IsAsBuilt(const LoadedModel& model, const std::vector<glm::mat4>& joints) {
	for (const glm::mat4& joint : joints)
		for (int column = 0; column < 4; column++) {
			glm::vec4 expected(0);
			expected[column] = column < 3 ? model.size[column] : 1;
			if (length(joint[column] - expected) > 1e-3f)
				return false;
		}
	return true;
}

static std::vector<glm::vec3> FindLamps(const LoadedModel& model) {
	std::vector<glm::vec3> lamps;
	glm::vec3 last(0);
	int bulbs = 0;
	for (const ModelPart& part : model.parts) {
		if (part.glow < lampGlow)
			continue;
		ModelMesh unused;
		Dice dice;
		const Bounds bounds = AddPart(unused, part, dice, Detail::Near);
		const glm::vec3 size = bounds.Size() * model.size, middle = (bounds.low + bounds.high) * 0.5f * model.size;
		if (middle.y <= lowestLamp || std::max({size.x, size.y, size.z}) <= smallestLamp)
			continue;
		// The gap is measured from the previous bulb, not from the lamp, so a long chain stays one
		// lamp if its parts are listed in order.
		if (lamps.empty() || distance(middle, last) > bulbGap) {
			lamps.push_back(middle);
			bulbs = 0;
		}
		last = middle;
		// Keeps the lamp at the mean of its bulbs: with bulbs at 0, 1 and 2 it moves from 0 to 0.5
		// and then to 1.
		lamps.back() += (middle - lamps.back()) / float(++bulbs);
	}
	return lamps;
}

DrawnModel::DrawnModel(const LoadedModel& loaded)
	: loaded(loaded), rest(PlaceJoints(loaded, ChangesAt(loaded, nullptr, 0))), isFar(loaded.name.ends_with("Far")) {
	Bounds bounds = loaded.Mesh().bounds;
	// Gives a model without vertices the centre 0 and the radius 0.
	if (loaded.Mesh().vertices.empty())
		bounds.Add(glm::vec3(0));
	centre = (bounds.low + bounds.high) * 0.5f;
	half = bounds.Size() * 0.5f;
	radius = length(half);
	largest = 2 * std::max(half.x, std::max(half.y, half.z));
	// The box around the strongly glowing vertices; it counts as a room only if it exceeds
	// `smallestRoom` in all three directions.
	for (const ModelVertex& vertex : loaded.Mesh().vertices)
		if (vertex.glow >= 128)
			room.Add(vertex.position * loaded.size);
	isRoom = all(greaterThan(room.Size(), smallestRoom));
	for (const ModelVertex& vertex : loaded.Mesh().vertices)
		if (const glm::vec3 point = vertex.position * loaded.size; point.y < bounds.low.y + footHeight)
			foot.Add(point);
	const auto isRoundIn = [&](const Bounds& part) {
		return std::ranges::all_of(loaded.Mesh().vertices, [&](const ModelVertex& vertex) {
			// Maps the box to -1 to 1: between 2 and 4, a point at 4 gives (8 - 2 - 4) / 2 = 1.
			// Points above the box are ignored, so a round foot is enough under a square top.
			const glm::vec3 point = vertex.position * loaded.size, aside = (point * 2.f - part.low - part.high) / part.Size();
			return point.y > part.high.y || aside.x * aside.x + aside.z * aside.z < roundest;
		});
	};
	isRound = isRoundIn(bounds) || isRoundIn(foot);
	isFlat = half.y * 2 < highestFloor;
	lamps = FindLamps(loaded);
	// An empty `rest` marks a model that needs no pose. The others get a larger ball, as their
	// joints may carry parts beyond the bounds of the mesh.
	if (IsAsBuilt(loaded, rest))
		rest.clear();
	else
		radius *= 1.3f;
	// Entry 0 is for the full mesh and entry n for simpler mesh n - 1.
	meshes.resize(loaded.SimplerMeshes().size() + 1);
}

const DrawnMesh& DrawnModel::Mesh(float allowedError) const {
	const std::vector<SimplerMesh>& simpler = loaded.SimplerMeshes();
	const float size = std::max(loaded.size.x, std::max(loaded.size.y, loaded.size.z));
	// Starts at the last simpler mesh and goes back until the error fits. With errors 0.01 and
	// 0.04, size 5 and 0.1 allowed, 0.2 is too much but 0.05 fits, so level 1 is taken.
	std::size_t level = simpler.size();
	while (level > 0 && simpler[level - 1].error * size > allowedError)
		level--;
	std::unique_ptr<DrawnMesh>& mesh = meshes[level];
	if (!mesh)
		mesh = level ? std::make_unique<DrawnMesh>(simpler[level - 1].mesh, simpler[level - 1].error) : std::make_unique<DrawnMesh>(loaded.Mesh());
	return *mesh;
}

const DrawnModel* DrawnModels::Find(const std::string& name) {
	// The entry stays nullptr for an unknown name, so FindModel() is asked only once for it.
	const auto [known, isNew] = models.try_emplace(name);
	if (isNew)
		if (const LoadedModel* const loaded = FindModel(name)) {
			known->second = std::make_unique<DrawnModel>(*loaded);
			// Find() adds to `models` while `known` is in use, so the container must keep
			// iterators valid when it grows.
			if (loaded->Far())
				known->second->far = Find(name + "Far");
		}
	return known->second.get();
}
