/*
 * Changes values of objects over time along easing curves. MoveTo() and its like add a Running to
 * the list in Tweens, which Run() goes through in the world's tween phase; Move() turns the clock
 * into a share of the way, bends it with Eased() and hands it to `set`. A Tween holds only an id,
 * through which With(), After() and the others find and adjust the entry. Stopping merely marks an
 * entry by emptying its object, and Run() removes it afterwards.
 */
#include "engine/core/Tween.h"

#include "engine/Rooms.h"
#include "engine/core/World.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <memory>
#include <numbers>

static constexpr float pi = std::numbers::pi_v<float>;

// Returns the value at `t` of a curve that starts gently. Eased() reverses these curves for those that end gently.
static float EasedIn(Ease in, float t) {
	switch (in) {
	case Ease::InSine: return 1 - std::cos(t * pi / 2);
	case Ease::InQuad: return t * t;
	case Ease::InCubic: return t * t * t;
	case Ease::InBack: return t * t * (2.70158f * t - 1.70158f);
	// At 0 the formula would give about -0.0005, so the ends are returned as they are.
	case Ease::InElastic: return t <= 0 || t >= 1 ? t : -std::exp2(10 * t - 10) * std::sin((10 * t - 10.75f) * 2 * pi / 3);
	default: return t;
	}
}

// Each leap is a piece of the same parabola, 7.5625 being 2.75 squared. At t = 0.5 the place is
// 1.375, in the second leap: 0.0156 above its lowest value gives 0.7656.
static float Bounce(float t) {
	// For each leap: its end and its middle, in units of t * 2.75, and its lowest value.
	static constexpr float leaps[][3] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {3, 2.625f, 0.984375f}};
	const auto* leap = leaps;
	while (t * 2.75f >= (*leap)[0] && leap != std::end(leaps) - 1)
		leap++;
	const float way = t - (*leap)[1] / 2.75f;
	return 7.5625f * way * way + (*leap)[2];
}

float Eased(Ease ease, float t) {
	t = Clamp01(t);
	if (ease == Ease::Linear)
		return t;
	if (ease == Ease::OutBounce)
		return Bounce(t);
	// Relies on the order of Ease: from InSine on, each curve has three successive values.
	// OutBounce has no such group and must be handled before.
	const int place = (int(ease) - int(Ease::InSine)) % 3; // in, out, both
	const Ease in = Ease(int(ease) - place);
	if (place == 0)
		return EasedIn(in, t);
	if (place == 1)
		return 1 - EasedIn(in, 1 - t);
	// Two half-size copies, the second one reversed: InQuad's curve gives 0.125 at t = 0.25 and
	// 0.875 at 0.75.
	return t < 0.5f ? EasedIn(in, 2 * t) / 2 : 1 - EasedIn(in, 2 - 2 * t) / 2;
}

// ---- running tweens

namespace {

struct Running {
	unsigned long long id;
	Ref<SceneObject> object;
	double seconds;
	std::function<void()> begin; // reads the value to start from
	std::function<void(float way)> set;
	Ease ease = Ease::Linear;
	double delay = 0, start = 0;
	// Below 0 it repeats until it is stopped.
	int times = 1;
	bool isBackAndForth = false, isInRealTime = false, hasBegun = false;
	Action<> whenDone{};

	double Clock() const { return isInRealTime ? RealTime() : GameTime(); }
	bool IsOver() const { return !object; }
	void Stop() { object = none; }
};

}

class Tweens {
public:
	static inline std::vector<std::shared_ptr<Running>> all; // in the order of their ids; pointers, since a running tween may start others, which would move it
	static inline unsigned long long lastId = 0;

	// The binary search needs ascending ids, which holds because new tweens go to the end and
	// removal keeps the order. Tweens that are over count as not found, so adjusting one does
	// nothing.
	static Running* Find(unsigned long long id) {
		const auto found = std::lower_bound(all.begin(), all.end(), id, [](const auto& running, unsigned long long wanted) { return running->id < wanted; });
		return found != all.end() && (*found)->id == id && !(*found)->IsOver() ? found->get() : nullptr;
	}

	static Tween Start(const Ref<SceneObject>& object, float seconds, std::function<void()> begin, std::function<void(float)> set) {
		if (!object)
			return Tween();
		const auto running = std::make_shared<Running>(Running{++lastId, object, seconds, std::move(begin), std::move(set)});
		running->start = running->Clock();
		all.push_back(running);
		return Tween(running->id);
	}

	// Starts a tween from the value that the object has when the tween begins.
	template<class T, class Get, class Set, class Between>
	static Tween Start(const Ref<SceneObject>& object, T to, float seconds, Get get, Set set, Between between) {
		// Shared, because both functions capture copies: one writes the value when the tween
		// begins, the other reads it in each frame.
		const auto from = std::make_shared<T>();
		return Start(object, seconds, [=] { *from = (object.Get()->*get)(); }, [=](float way) { (object.Get()->*set)(way == 1 ? to : between(*from, to, way)); });
	}

	static void Run() {
		// Tweens started during the loop are first moved in the next frame. The copied pointer
		// keeps the current one alive when the list grows.
		const std::size_t count = all.size();
		for (std::size_t i = 0; i < count; i++) {
			const std::shared_ptr<Running> running = all[i];
			if (!running->IsOver())
				Move(*running);
		}
		std::erase_if(all, [](const auto& running) { return running->IsOver(); });
	}

private:
	static constexpr double clockError = 1e-6;

	static void Move(Running& running) {
		const double time = running.Clock() - running.start - running.delay;
		// The small tolerance, here and at the end, keeps rounding in the clock from costing
		// another frame.
		if (time < -clockError)
			return;
		// Runs once, after the delay, so the tween starts from where the object is by then.
		if (!std::exchange(running.hasBegun, true) && running.begin)
			running.begin();

		const double passes = running.seconds > 0 ? std::max(time, 0.0) / running.seconds : running.times;
		const bool isDone = running.times >= 0 && time + clockError >= running.seconds * running.times;
		// With 0.5 s a pass, 0.8 s gives pass 1 and way 0.6, or 0.4 when it goes back and forth.
		// The end counts as the last pass at way 1, so two passes back and forth finish at the
		// starting value.
		const int pass = isDone ? running.times - 1 : int(passes);
		const float way = isDone ? 1 : float(passes - pass);
		running.set(Eased(running.ease, running.isBackAndForth && pass % 2 == 1 ? 1 - way : way));
		// `set` may have stopped the tween, and then whenDone isn't called. Stopping comes first,
		// so that whenDone already finds it over.
		if (isDone && !running.IsOver()) {
			running.Stop();
			running.whenDone();
		}
	}
};

void StartTweens(World& world) {
	// The ids go on counting, so a Tween kept from before can't reach a new entry.
	Tweens::all.clear();
	world.Join(World::Phase::Tweens, Tweens::Run);
}

Tween Tween::With(Ease ease) const {
	if (Running* running = Tweens::Find(id))
		running->ease = ease;
	return *this;
}

// The delay counts from the tween's start, not from this call, and replaces an earlier one.
Tween Tween::After(float seconds) const {
	if (Running* running = Tweens::Find(id))
		running->delay = seconds;
	return *this;
}

Tween Tween::Loop(int times, bool backAndForth) const {
	if (Running* running = Tweens::Find(id)) {
		running->times = times;
		running->isBackAndForth = backAndForth;
	}
	return *this;
}

Tween Tween::InRealTime() const {
	if (Running* running = Tweens::Find(id)) {
		running->isInRealTime = true;
		// The two clocks differ, so the start must be read again from the new one.
		running->start = running->Clock();
	}
	return *this;
}

// A second call replaces the first action. A tween that is stopped early never calls it.
Tween Tween::Then(Action<> whenDone) const {
	if (Running* running = Tweens::Find(id))
		running->whenDone = whenDone;
	return *this;
}

bool Tween::IsRunning() const {
	return Tweens::Find(id);
}

void Tween::Stop() const {
	if (Running* running = Tweens::Find(id))
		running->Stop();
}

// ---- starting and stopping tweens

// Return the value between the two, or beyond them if `way` is below 0 or above 1, as some curves are.
static Vec3 Between(Vec3 from, Vec3 to, float way) {
	return from + (to - from) * way;
}
// Beyond the ends it adds a share of the whole turn: at 1.1, a tenth of it on top of `to`; at
// -0.1, a tenth backwards from `from`.
static Quat BetweenTurns(Quat from, Quat to, float way) {
	if (way > 1)
		return Slerp(Quat(), to * from.Inverse(), way - 1) * to;
	return way < 0 ? Slerp(Quat(), from * to.Inverse(), -way) * from : Slerp(from, to, way);
}

Tween MoveTo(Ref<SceneObject> object, Vec3 position, float seconds) {
	return Tweens::Start(object, position, seconds, &SceneObject::Position, &SceneObject::SetPosition, Between);
}
Tween MoveLocal(Ref<SceneObject> object, Vec3 position, float seconds) {
	return Tweens::Start(object, position, seconds, &SceneObject::LocalPosition, &SceneObject::SetLocalPosition, Between);
}
Tween TurnTo(Ref<SceneObject> object, Quat rotation, float seconds) {
	return Tweens::Start(object, rotation, seconds, &SceneObject::Rotation, &SceneObject::SetRotation, BetweenTurns);
}
// One tween moves and turns, so both share their start, curve and end.
Tween BringTo(Ref<SceneObject> object, Pose place, float seconds) {
	const auto from = std::make_shared<Pose>();
	return Tweens::Start(object, seconds, [=] { *from = object.Get()->WorldPose(); }, [=](float way) {
		object.Get()->SetPosition(way == 1 ? place.position : Between(from->position, place.position, way));
		object.Get()->SetRotation(way == 1 ? place.rotation : BetweenTurns(from->rotation, place.rotation, way));
	});
}
Tween TurnLocal(Ref<SceneObject> object, Quat rotation, float seconds) {
	return Tweens::Start(object, rotation, seconds, &SceneObject::LocalRotation, &SceneObject::SetLocalRotation, BetweenTurns);
}
Tween ScaleTo(Ref<SceneObject> object, Vec3 scale, float seconds) {
	return Tweens::Start(object, scale, seconds, &SceneObject::LocalScale, &SceneObject::SetLocalScale, Between);
}
// The starting value is given, so there is nothing to read at the beginning; the object only
// decides how long the tween may live.
Tween Change(Ref<SceneObject> object, float from, float to, float seconds, Action<float> set) {
	return Tweens::Start(object, seconds, nullptr, [=](float way) { set(way == 1 ? to : from + (to - from) * way); });
}

// Only marks the entries and leaves the list as it is, so a tween's own functions can call it
// during Run(). Values stay where they are.
void StopTweens(Ref<SceneObject> object) {
	for (const auto& running : Tweens::all)
		if (object && running->object == object)
			running->Stop();
}

void StopTweens() {
	for (const auto& running : Tweens::all)
		running->Stop();
}
