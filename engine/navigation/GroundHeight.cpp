/*
 * Finds the ground's height under a point by interpolating in the triangles themselves. Build()
 * keeps the triangles that face upward and sorts them into a level grid of square cells, and
 * PutOnGround() then tests just the triangles listed for the point's cell. Before the first
 * Build() the grid has no cells, so points come back unchanged.
 */
#include "engine/navigation/GroundHeight.h"

#include <algorithm>
#include <cmath>

void GroundHeight::Build(const std::vector<Vec3>& points, const std::vector<int>& corners, Vec3 newLow, Vec3 high) {
	low = newLow;
	// At least one cell each way, even for a flat or empty box, so that the clamp to count - 1
	// below has a valid range.
	width = std::max(1, int(std::ceil((high.x - low.x) / cellSize)));
	depth = std::max(1, int(std::ceil((high.z - low.z) / cellSize)));

	triangles.clear();
	for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
		const Vec3 a = points[std::size_t(corners[i])], b = points[std::size_t(corners[i + 1])], c = points[std::size_t(corners[i + 2])];
		const Vec3 u = b - a, v = c - a;
		const Vec3 front{u.y * v.z - u.z * v.y, u.z * v.x - u.x * v.z, u.x * v.y - u.y * v.x};
		// The limit is a slope of about 73 degrees. Undersides have a negative front.y, so the
		// order of the corners matters, and triangles without area fail as well.
		if (front.y > 0.3f * front.Length()) // walls are no ground
			triangles.push_back({a, b, c});
	}

	const auto forEachCell = [&](const Triangle& t, auto work) {
		const auto cellOf = [](float distance, int count) { return std::clamp(int(std::floor(distance / cellSize)), 0, count - 1); };
		const int firstX = cellOf(std::min({t.a.x, t.b.x, t.c.x}) - low.x, width), lastX = cellOf(std::max({t.a.x, t.b.x, t.c.x}) - low.x, width);
		const int firstZ = cellOf(std::min({t.a.z, t.b.z, t.c.z}) - low.z, depth), lastZ = cellOf(std::max({t.a.z, t.b.z, t.c.z}) - low.z, depth);
		for (int z = firstZ; z <= lastZ; z++)
			for (int x = firstX; x <= lastX; x++)
				work(std::size_t(z * width + x));
	};
	// Counts go one entry further on, so that the sums turn them into beginnings: cells with 2, 0
	// and 3 triangles give 0, 2, 2, 5.
	firstOfCell.assign(std::size_t(width * depth) + 1, 0);
	for (const Triangle& triangle : triangles)
		forEachCell(triangle, [&](std::size_t cell) { firstOfCell[cell + 1]++; });
	for (std::size_t i = 1; i < firstOfCell.size(); i++)
		firstOfCell[i] += firstOfCell[i - 1];
	cells.resize(std::size_t(firstOfCell.back()));
	// A copy moves on while the cells are filled, since PutOnGround() still needs the beginnings.
	std::vector<int> next(firstOfCell.begin(), firstOfCell.end() - 1);
	for (std::size_t i = 0; i < triangles.size(); i++)
		forEachCell(triangles[i], [&](std::size_t cell) { cells[std::size_t(next[cell]++)] = int(i); });
}

Vec3 GroundHeight::PutOnGround(Vec3 point) const {
	constexpr float reach = 1;   // metres; less than from one floor to the next
	constexpr float step = 0.3f; // metres; a board that lies lower than this above the ground hides it
	const int x = int(std::floor((point.x - low.x) / cellSize)), z = int(std::floor((point.z - low.z) / cellSize));
	if (x < 0 || z < 0 || x >= width || z >= depth)
		return point;

	// Measuring from 0.15 m above the point favours the upper surface: with ground at 0, a board
	// at 0.2 and the point at 0, the board is 0.05 away and the ground 0.15.
	const float middle = point.y + step / 2;
	float found = point.y, nearest = reach;
	const std::size_t cell = std::size_t(z * width + x);
	for (int i = firstOfCell[cell]; i < firstOfCell[cell + 1]; i++) {
		const auto& [a, b, c] = triangles[std::size_t(cells[std::size_t(i)])];
		// How much the second and the third corner count at the point, seen from above. Outside of the triangle, a share is negative.
		const float area = (b.z - a.z) * (c.x - a.x) - (b.x - a.x) * (c.z - a.z);
		const float shareB = ((point.z - a.z) * (c.x - a.x) - (point.x - a.x) * (c.z - a.z)) / area;
		const float shareC = ((b.z - a.z) * (point.x - a.x) - (b.x - a.x) * (point.z - a.z)) / area;
		// A little slack, so that rounding doesn't lose a point on the edge between two triangles.
		constexpr float edge = -1e-4f;
		if (shareB < edge || shareC < edge || shareB + shareC > 1 - edge)
			continue;
		const float height = a.y + shareB * (b.y - a.y) + shareC * (c.y - a.y);
		if (std::abs(height - middle) < nearest) {
			nearest = std::abs(height - middle);
			found = height;
		}
	}
	return {point.x, found, point.z};
}
