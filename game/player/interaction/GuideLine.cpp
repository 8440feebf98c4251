#include "game/player/interaction/GuideLine.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "engine/render/Effects.h"
#include "engine/ui/Widgets.h"
#include "game/player/controls/Controlsmanager.h"
#include "game/player/items/ItemPickandPlace.h"
#include "game/progression/tutorial/GameTutorialManager.h"
#include "game/shell/SceneMarks.h"

#include <algorithm>

REGISTER(GuideLine)

static constexpr float guideLineHeight = 0.05f, guideLineStart = 4, guideLineTurn = 2.4f; // metres
static constexpr double secondsBetweenDrawings = 0.25;

// Returns whether a closed door lies between two points. FindWay() doesn't tell, since it leads through doors.
static bool IsDoorBetween(Vec3 from, Vec3 to) {
	constexpr Vec3 knee{0, 0.5f, 0};
	return bool(CastRay(from + knee, to - from, Distance(from, to), allLayers & ~LayerBit(areaLayer), Triggers::Ignore));
}

// Returns whether the way first leads back and then forward again, such as from a fence to the gate beside it.
static bool LeadsBackAndOnAgain(const std::vector<Vec3>& way, Vec3 forward) {
	return way.size() > 2 && Dot(way[1] - way.front(), forward) < 0 && Dot(way.back() - way.front(), forward) > 0;
}

// Returns whether the way leads straight back, so that its arrows would lie on those that lead to its start.
static bool LeadsStraightBack(const std::vector<Vec3>& way, Vec3 forward) {
	constexpr float straight = -0.95f; // cosine of 18 degrees off
	return Dot((way[1] - way.front()).Normalized(), forward) < straight;
}

// Returns the point that lies `metres` from `from` towards `to`, at most halfway.
static Vec3 Towards(Vec3 from, Vec3 to, float metres) {
	return Lerp(from, to, std::min(0.5f, metres / std::max(metres, Distance(from, to))));
}

// Returns the way with round corners. It bends from `bend` metres before each corner to `bend` metres behind it.
static std::vector<Vec3> Rounded(const std::vector<Vec3>& way, float bend) {
	constexpr int pieces = 6;
	std::vector<Vec3> round;
	for (std::size_t i = 0; i < way.size(); i++) {
		if (i == 0 || i + 1 == way.size()) {
			round.push_back(way[i]);
			continue;
		}
		const Vec3 begin = Towards(way[i], way[i - 1], bend), end = Towards(way[i], way[i + 1], bend);
		for (int piece = 0; piece <= pieces; piece++) {
			const float t = float(piece) / pieces;
			round.push_back(Lerp(Lerp(begin, way[i], t), Lerp(way[i], end, t), t));
		}
	}
	return round;
}

// Returns both ways as one. Nothing stands around the corners, so the line turns there in a wide bend.
static std::vector<Vec3> Joined(std::vector<Vec3> corners, const std::vector<Vec3>& rest) {
	constexpr float wide = 3;
	corners.push_back(rest.front());
	std::vector<Vec3> way = Rounded(corners, wide);
	way.insert(way.end(), rest.begin() + 1, rest.end());
	return way;
}

// Returns the way from the player to the target. Where there is room, it begins straight ahead, so that he sees it. If the target is behind
// him, it turns round in front of him.
static std::vector<Vec3> FindWayFrom(const SceneObject& player, Vec3 target) {
	const Vec3 feet = player.Position(), forward = player.Rotation().Forward();
	const auto isClear = [](Vec3 from, Vec3 to) { return FindWay(from, to).size() == 2 && !IsDoorBetween(from, to); };
	const std::vector<Vec3> way = FindWay(feet, target);
	const Vec3 ahead = feet + forward * guideLineStart;
	if (Distance(feet, target) < guideLineStart || way.size() < 2 || !isClear(feet, ahead))
		return way;
	if (const float onwards = Dot(way[1] - feet, forward); onwards > 0) {
		std::vector<Vec3> rest = FindWay(ahead, target);
		const bool isInView = onwards > 0.7f * Distance(feet, way[1]);
		if (rest.size() < 2 || (isInView && LeadsBackAndOnAgain(rest, forward)))
			return way;
		if (!LeadsStraightBack(rest, forward)) {
			rest.erase(rest.begin());
			return Joined({feet, ahead}, rest);
		}
	}
	const Vec3 right = player.Rotation() * Vec3{1, 0, 0}, aside = right * (Dot(way[1] - feet, right) < 0 ? -guideLineTurn : guideLineTurn);
	const std::vector<Vec3> rest = FindWay(feet + aside, target);
	return !rest.empty() && isClear(ahead, ahead + aside) && isClear(ahead + aside, feet + aside) ? Joined({feet, ahead, ahead + aside}, rest) : way;
}

// Returns the floor below a thing that hangs on a wall. Otherwise the way might lead to the floor above it.
static Vec3 FloorBelow(Vec3 place) {
	constexpr float high = 3;
	const RayHit floor = CastRay(place, {0, -1, 0}, high, allLayers, Triggers::Ignore);
	return floor ? floor.point : place;
}

// Returns a walkable point in front of a rack or machine, also for what lies in it. For other targets, returns the floor below them.
static Vec3 PlaceBefore(const SceneObject& target) {
	constexpr float away = 0.5f;
	const Ref<NavObstacle> obstacle = target.FindAbove<NavObstacle>();
	if (!obstacle || !obstacle->IsEnabled() || !obstacle->Find<ItemPickandPlace>())
		return FloorBelow(target.Position());
	const Vec3 front{obstacle->centre.x, 0, obstacle->centre.z + obstacle->size.z / 2 + away};
	Vec3 ground;
	return FindNavPoint(obstacle->Object()->Position() + obstacle->Object()->Rotation() * front, away, ground) ? ground : target.Position();
}

// Shortens the line, so that its arrows don't cover a small target such as an egg.
static void EndBefore(std::vector<Vec3>& way) {
	constexpr float clear = 0.6f;
	if (way.size() > 1)
		way.back() = Towards(way.back(), way[way.size() - 2], clear);
}

// Returns points along the way, just above the ground. So the arrows also lie on what the way leads over or along, such as a pallet.
static std::vector<Vec3> AboveGround(const std::vector<Vec3>& way) {
	constexpr float apart = 0.35f, reach = 0.3f, halfWidth = 0.25f; // metres
	std::vector<Vec3> points;
	for (std::size_t i = 1; i < way.size(); i++) {
		const Vec3 along = way[i] - way[i - 1], aside = Vec3{along.z, 0, -along.x}.Normalized() * halfWidth;
		const int pieces = int(along.Length() / apart) + 1;
		for (int piece = i > 1; piece <= pieces; piece++) {
			const Vec3 point = Lerp(way[i - 1], way[i], float(piece) / float(pieces));
			Vec3 left = point, right = point;
			FindNavPoint(point - aside, reach, left);
			FindNavPoint(point + aside, reach, right);
			points.push_back({point.x, std::max(left.y, right.y) + guideLineHeight, point.z});
		}
	}
	return points;
}

void GuideLine::Draw(const SceneObject& target) {
	constexpr float bend = 0.9f;
	std::vector<Vec3> way = Rounded(FindWayFrom(*Object(), PlaceBefore(target)), bend);
	EndBefore(way);
	line->points = AboveGround(way);
}

// Draws the line to the lesson's target, or else to `place`. In a step with `isLedByTool`, `place` comes first, and the lesson's arrow is
// hidden. While the joystick is hidden, such as at a till, there is no line.
void GuideLine::OnEveryFrame() {
	const Ref<GameTutorialManager> lessons = GameTutorialManager::instance;
	const TutorialSubTask* const step = lessons->CurrentStep();
	const bool isToolLeading = place && step && step->isLedByTool;
	IfThere(lessons->targetArrow)->Activate(!isToolLeading);
	const Ref<SceneObject> target = lessons->lineTarget && !isToolLeading ? lessons->lineTarget : place;
	if (target && (target != std::exchange(shown, target) || GameTime() >= nextDrawing)) {
		nextDrawing = GameTime() + secondsBetweenDrawings;
		Draw(*target);
	}
	line->Object()->Activate(target && Find<Controlsmanager>()->joystick->Object()->IsActive());
}
