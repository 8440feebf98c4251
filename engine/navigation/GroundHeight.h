#pragma once
#include "engine/core/Pose.h"

#include <vector>

// Knows the exact height of the ground, which the navigation mesh has only roughly.
class GroundHeight {
public:
	void Build(const std::vector<Vec3>& points, const std::vector<int>& corners, Vec3 low, Vec3 high);
	// Returns the point, moved up or down to the nearest ground; unchanged when there is none within a metre.
	Vec3 PutOnGround(Vec3 point) const;

private:
	static constexpr float cellSize = 1;
	struct Triangle { Vec3 a, b, c; };

	Vec3 low;
	int width = 0, depth = 0;
	std::vector<Triangle> triangles;
	std::vector<int> firstOfCell; // where each cell begins in `cells`; one more entry than there are cells
	std::vector<int> cells;       // the triangles that reach into each cell, cell by cell
};
