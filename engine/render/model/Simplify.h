#pragma once
#include "engine/render/model/ModelMesh.h"

// The same model with fewer triangles, for the distance.

struct SimplerMesh {
	float error = 0; // how far its surface may lie from the true one, in metres of the resting model
	ModelMesh mesh;
};

// One mesh for each of the allowed errors, which grow; what brings hardly anything is left out.
std::vector<SimplerMesh> Simplify(const ModelMesh& mesh, const std::vector<float>& errors);
