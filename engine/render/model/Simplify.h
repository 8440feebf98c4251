#pragma once
#include "engine/render/model/ModelMesh.h"

// A model's mesh with fewer triangles, for the distance.
struct SimplerMesh {
	float error = 0; // largest distance between its surface and the true one, in metres of the resting model
	ModelMesh mesh;
};

// Returns a mesh for each allowed error; `errors` is sorted. Leaves out meshes that save less than a tenth of the triangles.
std::vector<SimplerMesh> Simplify(const ModelMesh& mesh, const std::vector<float>& errors);
