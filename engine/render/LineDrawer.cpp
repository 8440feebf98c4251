#include "engine/core/Register.h"
#include "engine/render/AnimationStep.h"
#include "engine/render/Effects.h"
#include "engine/render/Frame.h"

#include <algorithm>
#include <cmath>

REGISTER(LineDrawer)

static float LengthOf(const std::vector<Vec3>& way) {
	float length = 0;
	for (std::size_t i = 1; i < way.size(); i++)
		length += Distance(way[i - 1], way[i]);
	return length;
}

static Vec3 PlaceAt(const std::vector<Vec3>& way, float metres) {
	for (std::size_t i = 1; i < way.size(); i++) {
		const float piece = Distance(way[i - 1], way[i]);
		if (metres < piece)
			return Lerp(way[i - 1], way[i], metres / piece);
		metres -= piece;
	}
	return way.back();
}

// Adds the triangles of one arrow, flat on the ground, with a notch in its back.
static void AddArrow(std::vector<Vec3>& corners, Vec3 start, Vec3 end, float width) {
	constexpr float front = 0.6f; // width at the front as a share of the width at the back
	const Vec3 forward = (end - start).Normalized() * (width / 2), side{-forward.z, 0, forward.x};
	const Vec3 notch = start + forward, tip = end + forward * front;
	corners.insert(corners.end(), {start - side, notch, tip, start - side, tip, end - side * front});
	corners.insert(corners.end(), {notch, start + side, end + side * front, notch, end + side * front, tip});
}

// Draws the arrows in each frame. They grow at the start of the line and shrink at its end.
void LineDrawer::OnEnabled() {
	AddAnimationStep(AnimationOrder::ToCamera, this, [](Behaviour& behaviour) {
		const LineDrawer& line = static_cast<LineDrawer&>(behaviour);
		const float length = LengthOf(line.points), step = line.arrow * 2;
		std::vector<Vec3> corners;
		for (float middle = float(std::fmod(GameTime() * line.speed, step)); middle < length; middle += step) {
			const float size = std::min({1.f, middle / line.arrow, (length - middle) / line.arrow}), half = size * line.arrow / 2;
			AddArrow(corners, PlaceAt(line.points, middle - half), PlaceAt(line.points, middle + half), size * line.width);
		}
		if (!corners.empty())
			ShowTriangles(corners, line.colour);
	});
}

void LineDrawer::OnDisabled() { RemoveAnimationStep(AnimationOrder::ToCamera, *this); }
