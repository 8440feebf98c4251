#pragma once
#include "engine/render/model/ModelMesh.h"

// Random numbers that give the same model every time.
class Dice {
public:
	float Roll() { // -1 to 1
		state = state * 1664525u + 1013904223u;
		return float(state >> 8) / 8388608.f - 1;
	}

private:
	unsigned state = 777;
};

// Puts vertices of one part into a mesh: moves them into the model and colours them from bottom to top.
class PartWriter {
public:
	const ModelPart& part;
	const Detail detail;
	float bottom = 0, top = 1; // of the part, for its colours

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

// Adds the triangles of one shape; answers the room it takes.
Bounds AddPart(ModelMesh& mesh, const ModelPart& part, Dice& dice, Detail detail);
