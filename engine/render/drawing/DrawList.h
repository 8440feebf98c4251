#pragma once
#include "engine/render/drawing/DrawnModels.h"

#include <functional>

class Material;
class Outline;

// The meshes that one pass of a frame draws, the nearest first. Equal rigid meshes with the same surface are drawn in one call.
class DrawList {
public:
	struct Item {
		const DrawnMesh* mesh;
		const DrawnModel* model;
		const Material* material = nullptr; // none: the model's own colours
		const Outline* outline = nullptr;
		int slot = -1; // -1: the whole mesh
		float opacity = 1;
		float distance = 0;
		glm::vec4 tint{1, 1, 1, 0}; // a: share of the room light that reaches it
		glm::vec4 lamp{0}; // x and z of the nearest lamp, 1 / its reach, and its light as a share of the room light
		int joints = -1; // index of its first row in `jointRows`; -1: it isn't posed
		glm::vec4 rows[3]{}; // its matrix, if it isn't posed
	};

	DrawList();
	~DrawList();
	void Clear();
	bool IsEmpty() const { return items.empty(); }
	void Add(Item item, const glm::mat4& world);
	void Add(Item item, const glm::mat4& world, const std::vector<glm::mat4>& joints);

	// Draws all items. `prepare` is called once for items that look alike; it sets up a shader program for them and returns it.
	void Draw(const std::function<Program&(const Item&)>& prepare);

	static inline std::size_t drawnTriangles = 0, calls = 0; // statistics for tests
	static void Count(int indices) {
		drawnTriangles += std::size_t(indices) / 3;
		calls++;
	}

private:
	std::vector<Item> items;
	std::vector<glm::vec4> jointRows;
	GLuint instances = 0;
};
