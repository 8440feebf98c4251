#pragma once
#include "engine/render/drawing/DrawnModels.h"

#include <functional>

class Material;
class Outline;

// What one pass of a picture draws. Equal meshes with the same surface take one call, the nearest come first.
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
		glm::vec4 tint{1, 1, 1, 0}; // a: how much it gets of the light in a room
		int joints = -1; // where its rows begin when it is posed
		glm::vec4 rows[3]{}; // of its matrix when it isn't
	};

	DrawList();
	~DrawList();
	void Clear();
	bool IsEmpty() const { return items.empty(); }
	void Add(Item item, const glm::mat4& world);
	void Add(Item item, const glm::mat4& world, const std::vector<glm::mat4>& joints);

	// `prepare` sets everything up for items that look like this one, and answers the program it uses.
	void Draw(const std::function<Program&(const Item&)>& prepare);

	static inline std::size_t drawnTriangles = 0, calls = 0; // to measure
	static void Count(int indices) {
		drawnTriangles += std::size_t(indices) / 3;
		calls++;
	}

private:
	std::vector<Item> items;
	std::vector<glm::vec4> jointRows;
	GLuint instances = 0;
};
