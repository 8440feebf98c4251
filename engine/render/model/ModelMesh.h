#pragma once
#include "engine/render/model/ModelText.h"

#include <cstdint>

struct ModelVertex {
	glm::vec3 position; // of the resting model, before its size
	int8_t normal[3];   // times 127
	uint8_t slot;       // of the material
	uint8_t colour[4];  // red, green, blue, and how much sky the vertex sees
	uint8_t joint, gloss, glow, fog; // gloss and fog times 255; glow times 127, and from 128 on what a room's light adds
};

struct ModelMesh {
	std::vector<ModelVertex> vertices;
	std::vector<unsigned> indices;    // in the order of the slots
	std::vector<unsigned> slotStarts; // in indices; one more than there are slots
	Bounds bounds;                    // with the model's size

	size_t TriangleCount() const { return indices.size() / 3; }
	int SlotCount() const { return int(slotStarts.size()) - 1; }
};

enum class Detail { Near, Far };

// All shapes of a model as one mesh: skins melted, patches cut, triangles that nobody sees left out.
ModelMesh BuildMesh(const ModelText& model, Detail detail = Detail::Near);
