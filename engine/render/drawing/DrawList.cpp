/*
 * Collects the items of a pass and draws them in as few calls as it can. Add() stores matrices as
 * three rows each; Draw() sorts like items together, copies their places into one buffer, orders
 * the batches by distance and issues one call for each. The items stay listed until Clear().
 */
#include "engine/render/drawing/DrawList.h"

#include <algorithm>
#include <tuple>

static constexpr std::size_t largestPose = 20; // joints; shapes must be on a model's first 20, since the vertex shader has no room for more

// Five vec4s, which Draw() binds as the vertex attributes 4 to 8 in this order.
struct Instance {
	glm::vec4 rows[3], tint, lamp;
};

DrawList::DrawList() { glGenBuffers(1, &instances); }
DrawList::~DrawList() { glDeleteBuffers(1, &instances); }

void DrawList::Clear() {
	items.clear();
	jointRows.clear();
}

static void WriteRows(const glm::mat4& matrix, glm::vec4* rows) {
	// glm indexes columns first, so a row gathers one element of each column. The fourth row is
	// left out, as it is 0, 0, 0, 1 for these transforms.
	for (int row = 0; row < 3; row++)
		rows[row] = {matrix[0][row], matrix[1][row], matrix[2][row], matrix[3][row]};
}

void DrawList::Add(Item item, const glm::mat4& world) {
	WriteRows(world, item.rows);
	items.push_back(item);
}

void DrawList::Add(Item item, const glm::mat4& world, const std::vector<glm::mat4>& joints) {
	const std::size_t count = std::min(joints.size(), largestPose);
	item.joints = int(jointRows.size());
	jointRows.resize(jointRows.size() + count * 3);
	for (std::size_t i = 0; i < count; i++)
		WriteRows(world * joints[i], &jointRows[std::size_t(item.joints) + i * 3]);
	items.push_back(item);
}

// Tint, lamp and matrix are missing here because each instance has its own. Unposed items share
// joints = -1 and can therefore form a batch.
static auto Likeness(const DrawList::Item& item) {
	return std::tie(item.joints, item.mesh, item.slot, item.material, item.outline, item.opacity);
}

void DrawList::Draw(const std::function<Program&(const Item&)>& prepare) {
	if (items.empty())
		return;
	std::sort(items.begin(), items.end(), [](const Item& a, const Item& b) { return Likeness(a) < Likeness(b); });
	struct Batch {
		std::size_t first, count;
		float distance;
	};
	std::vector<Batch> batches;
	// Filled in the sorted order of `items`, so that `first` of a batch is an index into both,
	// even after the batches are sorted by distance.
	std::vector<Instance> places(items.size());
	for (std::size_t i = 0; i < items.size(); i++) {
		const Item& item = items[i];
		std::copy_n(item.rows, 3, places[i].rows);
		places[i].tint = item.tint;
		places[i].lamp = item.lamp;
		if (i && Likeness(items[i - 1]) == Likeness(item)) {
			batches.back().count++;
			batches.back().distance = std::min(batches.back().distance, item.distance);
		} else {
			batches.push_back({i, 1, item.distance});
		}
	}
	std::sort(batches.begin(), batches.end(), [](const Batch& a, const Batch& b) { return a.distance < b.distance; });
	glBindBuffer(GL_ARRAY_BUFFER, instances);
	glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(places.size() * sizeof(Instance)), places.data(), GL_STREAM_DRAW);

	for (const Batch& batch : batches) {
		const Item& item = items[batch.first];
		const std::size_t slot = std::size_t(std::max(item.slot, 0));
		// `slotStarts` has one entry more than there are slots: with 0, 30, 90, slot 1 starts at
		// 30 and has 60 indices.
		if (slot + 1 >= item.mesh->slotStarts.size())
			continue;
		const unsigned start = item.slot < 0 ? 0 : item.mesh->slotStarts[slot];
		const int count = int((item.slot < 0 ? item.mesh->slotStarts.back() : item.mesh->slotStarts[slot + 1]) - start);
		if (!count)
			continue;
		Program& program = prepare(item);
		glBindVertexArray(item.mesh->vertexArray);
		const void* const first = reinterpret_cast<void*>(start * sizeof(unsigned));
		if (item.joints >= 0) {
			const std::size_t left = jointRows.size() - std::size_t(item.joints);
			// The rows of the next item follow directly, so the number of the model's joints
			// limits what is sent.
			program.Set("uJoints", &jointRows[std::size_t(item.joints)], int(std::min({left, largestPose * 3, item.model->loaded.joints.size() * 3})));
			program.Set("uTint", item.tint);
			program.Set("uLamp", item.lamp);
			glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, first);
		} else {
			for (GLuint k = 0; k < 5; k++) {
				glEnableVertexAttribArray(4 + k);
				glVertexAttribDivisor(4 + k, 1);
				// Shifts the attributes to the first instance of the batch. The call refers to the
				// buffer bound to GL_ARRAY_BUFFER, so `prepare` must leave `instances` bound.
				glVertexAttribPointer(4 + k, 4, GL_FLOAT, false, sizeof(Instance), reinterpret_cast<void*>(batch.first * sizeof(Instance) + k * sizeof(glm::vec4)));
			}
			glDrawElementsInstanced(GL_TRIANGLES, count, GL_UNSIGNED_INT, first, int(batch.count));
		}
		calls++;
		drawnTriangles += std::size_t(count) / 3 * batch.count;
	}
}
