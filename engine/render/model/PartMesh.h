#pragma once
#include "engine/render/model/ModelMesh.h"

// Random numbers that are the same in each game, so that models always look the same.
class Dice {
public:
	float Roll() { // -1 to 1
		state = state * 1664525u + 1013904223u;
		return float(state >> 8) / 8388608.f - 1;
	}

private:
	unsigned state = 777;
};

// Adds the vertices of one part to a mesh. It moves them to their place in the model and colours them from bottom to top.
class PartWriter {
public:
	const ModelPart& part;
	const Detail detail;
	float bottom = 0, top = 1; // heights in the part between which its two colours blend

	PartWriter(ModelMesh& mesh, const ModelPart& part, Dice& dice, Detail detail);
	void NewTint() { tint = 1 + part.jitter * dice.Roll(); }

	unsigned Add(glm::vec3 position, glm::vec3 normal);
	void Triangle(unsigned a, unsigned b, unsigned c);
	void Quad(unsigned a, unsigned b, unsigned c, unsigned d);

private:
	ModelMesh& mesh;
	Dice& dice;
	glm::mat3 normals;
	bool isMirrored;
	float tint = 1;
};

// Adds the triangles of one shape and returns its bounds.
Bounds AddPart(ModelMesh& mesh, const ModelPart& part, Dice& dice, Detail detail);
