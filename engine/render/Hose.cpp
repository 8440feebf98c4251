#include "engine/render/Hose.h"

#include "engine/core/Register.h"
#include "engine/physics/Physics.h"
#include "engine/render/AnimationStep.h"
#include "engine/render/Frame.h"
#include "engine/render/Model.h"

#include <algorithm>
#include <cmath>
#include <numbers>

REGISTER(Hose)

static constexpr float pieceLength = 0.2f, thickness = 0.025f; // metres
static constexpr int rounds = 14;             // corrections in each frame until the pieces have their length
// Limits how sharply the hose bends: the ends of a row of `pieces` stay apart by at least `share` of its length.
static constexpr struct { std::size_t pieces; float share; } bends[] = {{2, 0.95f}, {6, 0.75f}};
static constexpr float longest = 1.2f;        // stretched by more than this factor, the hose slides over the thing that it goes around
static constexpr float slowing = 3;           // the higher, the sooner a moving hose comes to rest
static constexpr float longestStep = 1 / 30.f; // seconds
static constexpr int layingSteps = 60;        // steps until a new hose rests
static constexpr float slack = 0.5f;          // metres that hang loose when a hose reels in
static constexpr float coil = 3.5f;           // least length of one coil on the floor, in metres
static constexpr float jump = 2;              // metres in one frame; beyond it, an end was put elsewhere and the hose is laid anew

// The bounds of the thing to go around.
struct Obstacle {
	explicit Obstacle(Ref<SceneObject> around) : model(around ? around->Find<Model>() : none) {
		if (!model)
			return;
		pose = around->WorldPose();
		centre = pose.position + pose.rotation * ((model->BoundsLow() + model->BoundsHigh()) * 0.5f * pose.scale);
		half = (model->BoundsHigh() - model->BoundsLow()) * pose.scale * 0.5f + Vec3::All(thickness);
	}
	Vec3 ToOwn(Vec3 point) const { return pose.rotation.Inverse() * (point - centre); }
	// Returns how deep a point of ToOwn() lies behind the nearest side in each direction. Outside, one of them isn't positive.
	Vec3 Depth(Vec3 at) const { return half - Vec3{std::abs(at.x), std::abs(at.y), std::abs(at.z)}; }

	Ref<Model> model;
	Pose pose;
	Vec3 centre, half;
};

void Hose::OnEnabled() {
	points.clear();
	AddAnimationStep(AnimationOrder::ToCamera, this, [](Behaviour& behaviour) { static_cast<Hose&>(behaviour).Follow(); });
}

void Hose::OnDisabled() { RemoveAnimationStep(AnimationOrder::ToCamera, *this); }

void Hose::Follow() {
	if (!from || !to) {
		points.clear();
		return;
	}
	if (points.empty() || Distance(points.front(), from->Position()) > jump || Distance(points.back(), to->Position()) > jump || IsWound())
		Lay();
	else if (FrameTime() > 0)
		Move(std::min(FrameTime(), longestStep));

	std::vector<Piece> pieces;
	for (std::size_t i = 0; i + 1 < points.size(); i++) {
		const Vec3 way = points[i + 1] - points[i];
		pieces.push_back({points[i], Quat::Facing(way), std::max(1.f, way.Length() / pieceLength), {}});
	}
	ShowPieces(piece.name, pieces);
}

// Lays a new hose in coils or, if little of it is loose, in a bow. Then it lets the hose come to rest.
void Hose::Lay() {
	points.resize(std::size_t(std::max(2.f, std::round(length / pieceLength))) + 1);
	speeds.assign(points.size(), {});
	const Vec3 way = to->Position() - from->Position();
	const Vec3 along = Vec3{way.x, 0, way.z}.Normalized(), aside{along.z, 0, -along.x};
	const float extra = std::max(0.f, LengthOut() - way.Length()), turns = std::floor(extra / coil);
	for (std::size_t i = 0; i < points.size(); i++) {
		const float share = float(i) / float(points.size() - 1), angle = 2 * std::numbers::pi_v<float> * turns * share;
		points[i] = from->Position() + way * share;
		if (turns > 0)
			points[i] += (aside * (1 - std::cos(angle)) + along * std::sin(angle)) * (extra / turns / (2 * std::numbers::pi_v<float>));
		else
			points[i] += aside * (extra / 2 * std::sin(std::numbers::pi_v<float> * share));
	}
	for (int i = 0; i < layingSteps; i++)
		Move(longestStep);
}

void Hose::Move(float seconds) {
	const std::vector<Vec3> before = points;
	for (std::size_t i = 0; i < points.size(); i++)
		points[i] += (speeds[i] - Vec3{0, worldGravity * seconds, 0}) * seconds;
	for (int round = 0; round < rounds; round++) {
		KeepLengths();
		KeepOutside();
		points.front() = from->Position();
		points.back() = to->Position();
	}
	for (std::size_t i = 0; i < points.size(); i++)
		speeds[i] = (points[i] - before[i]) * (std::exp(-slowing * seconds) / seconds);
}

float Hose::LengthOut() const {
	return reelsIn ? std::min(length, Distance(from->Position(), to->Position()) + slack) : length;
}

bool Hose::IsTight() const {
	float whole = 0;
	for (std::size_t i = 0; i + 1 < points.size(); i++)
		whole += Distance(points[i], points[i + 1]);
	return whole > longest * LengthOut();
}

// Returns whether the hose is tight only because it goes around the thing, which doesn't stand between its ends.
bool Hose::IsWound() const {
	const Vec3 start = from->Position(), way = to->Position() - start;
	const Obstacle obstacle(around);
	if (!obstacle.model || way.Length() > LengthOut() || !IsTight())
		return false;
	for (float share = 0; share < 1; share += 0.05f)
		if (const Vec3 depth = obstacle.Depth(obstacle.ToOwn(start + way * share)); depth.x > 0 && depth.z > 0)
			return false;
	return true;
}

void Hose::KeepLengths() {
	const float part = LengthOut() / float(points.size() - 1);
	const auto move = [&](std::size_t a, std::size_t b, float wanted) {
		const Vec3 way = points[b] - points[a];
		const Vec3 half = way.Normalized() * ((way.Length() - wanted) / 2);
		points[a] += half;
		points[b] = points[b] - half;
	};
	for (std::size_t i = 0; i + 1 < points.size(); i++)
		move(i, i + 1, part);
	for (const auto& [pieces, share] : bends)
		for (std::size_t i = 0; i + pieces < points.size(); i++)
			if (const float least = float(pieces) * part * share; Distance(points[i], points[i + pieces]) < least)
				move(i, i + pieces, least);
}

void Hose::KeepOutside() {
	const float floor = Object()->Position().y + thickness;
	const bool isTight = IsTight();
	const Obstacle obstacle(around);
	for (Vec3& point : points) {
		point.y = std::max(point.y, floor);
		if (!obstacle.model)
			continue;
		const Vec3 at = obstacle.ToOwn(point), depth = obstacle.Depth(at);
		if (depth.x <= 0 || depth.y <= 0 || depth.z <= 0)
			continue;
		if (isTight || (at.y > 0 && depth.y < std::min(depth.x, depth.z)))
			point += obstacle.pose.rotation * Vec3{0, obstacle.half.y - at.y, 0};
		else if (depth.x < depth.z)
			point += obstacle.pose.rotation * Vec3{std::copysign(depth.x, at.x), 0, 0};
		else
			point += obstacle.pose.rotation * Vec3{0, 0, std::copysign(depth.z, at.z)};
	}
}
