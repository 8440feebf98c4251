#pragma once
#include "engine/core/Pose.h"

#include <vector>

// The exact height of the ground. The navigation mesh only knows it roughly.
class GroundHeight {
public:
	void Build(const std::vector<Vec3>& points, const std::vector<int>& corners, Vec3 low, Vec3 high);
	// The point moved up or down to the ground that is nearest to it; unchanged when there is none close by.
	Vec3 PutOnGround(Vec3 point) const;

private:
	static constexpr float cellSize = 1;
	struct Triangle { Vec3 a, b, c; };

	Vec3 low;
	int width = 0, depth = 0;
	std::vector<Triangle> triangles;
	std::vector<int> firstOfCell; // in cells; one more than there are cells
	std::vector<int> cells;       // triangles, cell by cell
};
