#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Pose.h"

#include <string>
#include <vector>

// The shape of a resting model of content/models, for physics and navigation. Both functions return false if there is no such model.

// Fills in the triangles of a mesh that is a little simpler than the drawn one. `corners` gets three indices into `points` for each
// triangle. If texture coordinates are wanted, no two triangles share a point.
bool ModelTriangles(const std::string& model, std::vector<Vec3>& points, std::vector<int>& corners, std::vector<Vec2>* textureCoordinates = nullptr);

bool ModelBounds(const std::string& model, Vec3& low, Vec3& high);
