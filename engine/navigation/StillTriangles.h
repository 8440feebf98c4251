#pragma once
#include "engine/core/Pose.h"

#include <vector>

// Collects the surfaces of everything solid that stands still and reaches into the box, three corners to a triangle,
// wound so that their front looks outwards. Leaves out triggers, everything that is moved by
// physics, a motor or an agent, and each NavObstacle, which is cut out of the walkable ground later.
void GatherStillTriangles(Vec3 low, Vec3 high, int layers, std::vector<Vec3>& points, std::vector<int>& corners);
