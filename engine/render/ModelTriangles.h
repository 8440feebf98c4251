#pragma once
#include "engine/core/Colour.h"
#include "engine/core/Pose.h"

#include <string>
#include <vector>

// The shape of a resting model of content/models, for physics and navigation. Both answer false when there is
// no such model.

// A few edges simpler than what is drawn. `corners` holds three indices for each triangle. With texture
// coordinates, 0,0 the first pixel, no two triangles share a point.
bool ModelTriangles(const std::string& model, std::vector<Vec3>& points, std::vector<int>& corners, std::vector<Vec2>* textureCoordinates = nullptr);

bool ModelBounds(const std::string& model, Vec3& low, Vec3& high);
