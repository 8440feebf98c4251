/*
 * Moves widgets by writing an offset, turn, scale and opacity into their Rect, beside the values
 * the screen sets. Play() chooses the widget and shows the first moment, Move() adds to the time,
 * and Show() computes each value afresh from that time.
 */
#include "engine/render/WidgetMotion.h"

#include "engine/core/Register.h"
#include "engine/core/Table.h"
#include "engine/ui/Widgets.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

static const DataTable<std::map<std::string, Motion>> motions("Motions.json");

const Motion* FindMotion(const std::string& name) {
	const auto found = motions->find(name);
	return found == motions->end() ? nullptr : &found->second;
}

bool MotionName::Exists(const std::string& name) { return FindMotion(name) != nullptr; }

static void StandStill(const Ref<SceneObject>& object) {
	if (const Ref<Rect> rect = object ? object->Find<Rect>() : none) {
		rect->motionOffset = {};
		rect->motionTurn = 0;
		rect->motionScale = rect->motionOpacity = 1;
	}
}

void MotionPlayer::Play(Ref<SceneObject> object, const Motion* newMotion) {
	// The widget of the previous motion would otherwise keep its last offset and opacity.
	StandStill(moved);
	motion = newMotion;
	time = 0;
	isDone = false;
	moved = object;
	if (motion && !motion->child.empty()) {
		// A child whose name consists of digits alone can't be named here, as it is taken for a
		// number.
		const bool isNumber = std::ranges::all_of(motion->child, [](char letter) { return letter >= '0' && letter <= '9'; });
		moved = isNumber ? object->Child(std::stoi(motion->child)) : object->Child(motion->child);
	}
	if (moved && motion && motion->shows)
		moved->Activate();
	Show();
}

bool MotionPlayer::IsOver() const {
	// A looping motion is never over, so `hides` has no effect on it.
	return !motion || (motion->loop == MotionLoop::No && time >= motion->delay + std::max(motion->seconds, motion->opacitySeconds));
}

void MotionPlayer::Move(float seconds) {
	if (isDone)
		return;
	time += seconds;
	Show();
	if (!IsOver())
		return;
	isDone = true;
	if (moved && motion && motion->hides)
		moved->Deactivate();
}

void MotionPlayer::GoToEnd() {
	if (motion && motion->loop == MotionLoop::No)
		Move(motion->delay + std::max(motion->seconds, motion->opacitySeconds));
}

// Returns how far a value of this motion has come on its way, usually 0 to 1. `seconds` is how long the value takes.
static float WayAt(const Motion& motion, float time, float seconds) {
	// After a delay of 1 and with 2 seconds for the way, time 4.5 gives 1.75: Again turns this
	// into 0.75, Back into 0.25.
	float way = seconds > 0 ? std::max(time - motion.delay, 0.f) / seconds : 1;
	if (motion.loop == MotionLoop::Again)
		way -= std::floor(way);
	else if (motion.loop == MotionLoop::Back)
		way = 1 - std::abs(std::fmod(way, 2.f) - 1);
	way = Eased(motion.ease, Clamp01(way));
	// The swings shrink towards the end, where the result is 1. With one swing, a way of 0.5 gives
	// 1 + 0.5 = 1.5.
	return motion.swings > 0 ? 1 - (1 - way) * std::cos(way * float(motion.swings) * 2 * std::numbers::pi_v<float>) : way;
}

template<class T>
static T Between(const std::vector<T>& ends, float way, T otherwise) {
	// A single number is both front and back, so the value stays constant.
	return ends.empty() ? otherwise : ends.front() * (1 - way) + ends.back() * way;
}

void MotionPlayer::Show() {
	const Ref<Rect> rect = moved ? moved->Find<Rect>() : none;
	if (!rect || !motion)
		return;
	const float way = WayAt(*motion, time, motion->seconds);
	rect->motionScale = Between(motion->scale, way, 1.f);
	rect->motionTurn = Between(motion->turn, way, 0.f);
	const float direction = (rect->turn + rect->motionTurn) * degree, along = Between(motion->along, way, 0.f);
	rect->motionOffset = Between(motion->offset, way, Vec2()) + Vec2{-std::sin(direction), std::cos(direction)} * along;
	const float fadeSeconds = motion->opacitySeconds > 0 ? motion->opacitySeconds : motion->seconds;
	// Swings can carry the value outside 0 to 1.
	rect->motionOpacity = Clamp01(Between(motion->opacity, WayAt(*motion, time, fadeSeconds), 1.f));
	if (const Ref<Image> image = motion->fill.empty() ? none : moved->Find<Image>())
		image->fill = Between(motion->fill, way, 1.f);
}
