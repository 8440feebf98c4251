#include "engine/core/Register.h"
#include "engine/render/AnimationStep.h"
#include "engine/render/Effects.h"
#include "engine/render/Frame.h"

#include <algorithm>
#include <cmath>

REGISTER(LineDrawer)

namespace {

Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

// The band lies flat like a ribbon on the ground; where it goes straight up it shows its side along x. Its pieces point to its end.
struct Band {
	std::vector<Vec3> points, sides; // sides: from the middle to the right edge
	std::vector<float> lengths;      // along the band
	std::vector<Vec3> corners;       // of the triangles

	Band(const std::vector<Vec3>& path, float width) {
		for (const Vec3 point : path)
			if (points.empty() || Distance(points.back(), point) > 1e-3f) {
				lengths.push_back(points.empty() ? 0 : lengths.back() + Distance(points.back(), point));
				points.push_back(point);
			}
		const auto across = [&](std::size_t from) {
			const Vec3 side = Cross((points[from + 1] - points[from]).Normalized(), {0, 1, 0});
			return side.Length() > 0.05f ? side.Normalized() : Vec3{1, 0, 0};
		};
		for (std::size_t i = 0; points.size() > 1 && i < points.size(); i++) {
			const Vec3 before = across(i > 0 ? i - 1 : 0), after = across(std::min(i, points.size() - 2));
			const Vec3 middle = (before + after).Normalized();
			constexpr float sharpest = 0.5f; // a mitre at most twice as wide
			sides.push_back((middle.Length() > 0 ? middle : after) * (width / 2 / std::max(sharpest, Dot(middle, after))));
		}
	}

	float Length() const { return lengths.empty() ? 0 : lengths.back(); }

	// Towards its end it grows as narrow as `front`, from 1.
	void AddPiece(float from, float to, float front) {
		const auto widthAt = [=](float length) { return std::lerp(1.f, front, (length - from) / (to - from)); };
		for (std::size_t i = 0; i + 1 < points.size(); i++) {
			const float low = std::max(from, lengths[i]), high = std::min(to, lengths[i + 1]);
			if (low >= high)
				continue;
			const float span = lengths[i + 1] - lengths[i], a = (low - lengths[i]) / span, b = (high - lengths[i]) / span;
			const Vec3 start = Lerp(points[i], points[i + 1], a), end = Lerp(points[i], points[i + 1], b);
			const Vec3 startSide = Lerp(sides[i], sides[i + 1], a) * widthAt(low), endSide = Lerp(sides[i], sides[i + 1], b) * widthAt(high);
			const Vec3 startTip = start + Cross({0, 1, 0}, startSide), endTip = end + Cross({0, 1, 0}, endSide);
			corners.insert(corners.end(), {start - startSide, startTip, endTip, start - startSide, endTip, end - endSide});
			corners.insert(corners.end(), {startTip, start + startSide, end + endSide, startTip, end + endSide, endTip});
		}
	}
};

}

void LineDrawer::OnEnabled() {
	EnterAnimation(AnimationTurn::ToCamera, this, [](Behaviour& behaviour) {
		const LineDrawer& line = static_cast<LineDrawer&>(behaviour);
		Band band(line.points, line.width);
		if (line.dash > 0) {
			const float step = line.dash * 2, shift = float(std::fmod(GameTime() * line.dashSpeed, step));
			for (float from = shift - step; from < band.Length(); from += step)
				band.AddPiece(from, from + line.dash, 0.6f); // an arrow with straight sides looks cut off
		} else {
			band.AddPiece(0, band.Length(), 1);
		}
		if (!band.corners.empty())
			ShowTriangles(band.corners, line.colour);
	});
}

void LineDrawer::OnDisabled() { LeaveAnimation(AnimationTurn::ToCamera, *this); }
