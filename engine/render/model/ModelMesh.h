#pragma once
#include "engine/render/model/ModelText.h"

#include <cstdint>

struct ModelVertex {
	glm::vec3 position; // in the resting model, not yet scaled by ModelText::size
	int8_t normal[3];   // -127 to 127
	uint8_t slot;       // material slot
	uint8_t colour[4];  // red, green, blue, and how much sky the vertex sees
	// In `gloss` and `fog`, 255 stands for 1. In `glow`, 0 to 127 is the part's own glow, and 128 to 255 its share of room light.
	uint8_t joint, gloss, glow, fog;
};

struct ModelMesh {
	std::vector<ModelVertex> vertices;
	std::vector<float> gaps;          // by vertex: metres down to a part that looks different; large if there is none
	std::vector<unsigned> indices;    // three for each triangle, sorted by material slot
	std::vector<unsigned> slotStarts; // index at which each slot begins, and at last the number of indices
	Bounds bounds;                    // scaled by ModelText::size

	size_t TriangleCount() const { return indices.size() / 3; }
	int SlotCount() const { return int(slotStarts.size()) - 1; }
};

enum class Detail { Near, Far };

// Builds one mesh of all shapes of a model: it melts the parts of each skin together, cuts patches, and leaves out hidden triangles.
ModelMesh BuildMesh(const ModelText& model, Detail detail = Detail::Near);
