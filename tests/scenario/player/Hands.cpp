/*
 * Plays the game by touch alone: fingers press, move and lift while game.Run lets frames pass in
 * between. Actions on a named target first find it, wait for it within a time limit, and throw a
 * Failure that says what was in the way. The left thumb stays on the joystick through many calls
 * of Steer, so a walk has to end with ReleaseJoystick; the right thumb turns the view, and the
 * forefinger taps and drags. Each turn measures what its swipe did, which scales the next one.
 */
#include "Hands.h"

#include "Eyes.h"

#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"

#include <algorithm>
#include <cmath>
#include <numbers>

constexpr float patience = 10;  // seconds to wait for a control
constexpr Vec2 slowTapsWay{3, 2}; // pixels
constexpr float swipeSpeed = 1250; // pixels a second
constexpr float sameSpot = 45;  // pixels; nearer controls count as being in the same place
constexpr float readingSeconds = 0.3f;
constexpr float pathAge = 0.5f; // seconds until a new path is searched
constexpr float stuckTime = 1.2f, stuckWay = 0.25f; // seconds, metres; a player who gets less far in this time is stuck

// ---- controls

void Hands::Tap(Vec2 pixels, float holdSeconds) {
	PressFinger(Forefinger, pixels);
	if (Game::tapSeconds > Game::restSeconds) { // a finger that rests also rolls a little
		game.Run();
		MoveFinger(Forefinger, pixels + slowTapsWay);
	}
	game.Run(Game::tapSeconds + holdSeconds);
	LiftFinger(Forefinger);
	game.Run(Game::restSeconds);
}

void Hands::Drag(Vec2 from, Vec2 to, float seconds) {
	PressFinger(Forefinger, from);
	game.Run();
	const int steps = std::max(2, int(seconds / Game::frameTime));
	for (int i = 1; i <= steps; i++) {
		MoveFinger(Forefinger, from + (to - from) * (float(i) / float(steps)));
		game.Run();
	}
	game.Run(0.24f); // rests, so that a list doesn't glide on
	LiftFinger(Forefinger);
	game.Run(Game::restSeconds);
}

// Drags the control towards the middle of its list's window, only in the directions in which the
// list scrolls. One call may not get there, so Reach calls it again and measures anew.
bool Hands::ScrollTo(const Shown& control) {
	const Ref<Scroll> scroll = control.rect->Object()->FindAbove<Scroll>();
	const ScreenBox window = control.clip.Common({{0, 0}, ScreenSize()}), place = PixelsOf(control);
	if (!scroll || window.IsEmpty())
		return false;
	Vec2 way = window.Middle() - place.Middle();
	way = {scroll->horizontal ? way.x : 0, scroll->vertical ? way.y : 0};
	// With a window 500 pixels high and a control 1000 pixels from its middle, the finger goes 400
	// pixels: from 200 on one side of the middle to 200 on the other, so it stays inside the list.
	const float longest = (scroll->horizontal && !scroll->vertical ? window.Size().x : window.Size().y) * 0.8f;
	if (way.Length() < 1)
		return false;
	way = way * std::min(1.0f, longest / way.Length());
	if (way.Length() < 30)
		way = way * (30 / way.Length()); // a shorter movement doesn't scroll the list
	Drag(window.Middle() - way * 0.5f, window.Middle() + way * 0.5f, 0.5f);
	return true;
}

Vec2 Hands::Reach(const std::string& name) {
	std::string obstacle;
	Vec2 found, before{-1, -1};
	// Succeeds only if the point is within a pixel of where an earlier check found it, so a button
	// that slides in isn't tapped on its way. `found` and `obstacle` keep the last result for the
	// code below.
	const auto isReady = [&] {
		obstacle = "";
		const std::vector<const Shown*> controls = FindControls(name);
		for (const Shown* control : controls) {
			if (!IsUsable(*control)) {
				obstacle = "it can't be used now";
				continue;
			}
			const ScreenBox place = PixelsOf(*control);
			// A control may be partly covered, so points beside its middle are tried too. If it
			// begins at x 100 and is 200 wide, the first three are at x 200, 150 and 250.
			for (const Vec2 share : {Vec2{0.5f, 0.5f}, Vec2{0.25f, 0.5f}, Vec2{0.75f, 0.5f}, Vec2{0.5f, 0.2f}, Vec2{0.5f, 0.8f}}) {
				const Vec2 point = place.low + place.Size() * share;
				const Shown* taker = FindTaker(point);
				if (taker && taker->rect == control->rect) {
					const bool isStill = (point - before).Length() < 1; // the control isn't moving any more
					found = before = point;
					return isStill;
				}
				obstacle = taker ? "under " + taker->rect->Object()->name : "outside of what is shown";
			}
		}
		return false;
	};
	// Checks for 0.3 seconds before the first scroll and for up to 1 second after each one. When
	// no scroll is possible or 60 are used up, one last wait of 10 seconds follows before the
	// Failure.
	for (int scrolls = 0; !game.RunUntil(isReady, scrolls == 0 ? 0.3f : patience / 10); scrolls++) {
		const std::vector<const Shown*> controls = FindControls(name);
		const bool hasScrolled = scrolls < 60 && !controls.empty() && ScrollTo(*controls[0]);
		if (!hasScrolled && game.RunUntil(isReady, patience))
			break;
		if (!hasScrolled)
			throw Failure("to press " + name, controls.empty() ? "on the screen: " + NamesOfControls() : obstacle);
	}
	return found;
}

// Does nothing if the control is the tab of the open page.
void Hands::Press(const std::string& control, float holdSeconds) {
	const std::vector<const Shown*> found = FindControls(control);
	if (!found.empty() && found[0]->isChosen)
		return;
	const Vec2 place = Reach(control);
	// Pressing the same control again needs no pause. lastPlace starts far outside of the screen,
	// so the first press has none either.
	if (control != lastPressed && (place - lastPlace).Length() < sameSpot)
		game.Run(readingSeconds); // a player first sees that another button is in this place now
	lastPressed = control;
	lastPlace = place;
	Tap(place, holdSeconds);
}

// On a slider from x 100 to 300, a share of 0.5 ends at 200 and a share of 1 at 302.
void Hands::Slide(const std::string& name, float share) {
	const Vec2 from = Reach(name);
	const ScreenBox place = PixelsOf(*FindControls(name)[0]);
	Drag(from, {place.low.x + place.Size().x * std::lerp(-0.01f, 1.01f, share), from.y}, 0.3f); // a little beyond the ends
}

void Hands::DragControl(const std::string& control, const std::string& to) {
	const Vec2 from = Reach(control);
	const std::vector<const Shown*> targets = FindControls(to);
	if (targets.empty())
		throw Failure("to drag to " + to, "on the screen: " + NamesOfControls());
	Drag(from, PixelsOf(*targets[0]).Middle(), 0.6f);
}

// ---- walking

static const Shown* FindShown(const std::function<bool(const Shown&)>& isIt) {
	for (const Shown& shown : AllShown())
		if (shown.rect && shown.takesTaps && isIt(shown))
			return &shown;
	return nullptr;
}

// Walks for at least one frame. The thumb goes down in the first call and stays down, so later
// calls only move it. A direction of length 1 pushes the stick to its full reach.
void Hands::Steer(Vec2 direction) {
	const auto isStick = [](const Shown& shown) { return shown.widget->joystick && shown.widget->joystick->IsEnabled(); };
	if (const Shown* stick = FindShown(isStick); holdsJoystick && !(stick && stick->widget->joystick->finger == LeftThumb))
		ReleaseJoystick(); // the game has released it, as it does when a window opens
	if (!holdsJoystick) {
		if (!game.RunUntil([&] { return FindShown(isStick); }, patience))
			throw Failure("a joystick to walk with", "on the screen: " + NamesOfControls());
		const Shown* stick = FindShown(isStick);
		stickMiddle = PixelsOf(*stick).Middle();
		stickReach = stick->widget->joystick->reach * PixelsPerUnit();
		const Shown* taker = FindTaker(stickMiddle);
		if (taker && !taker->widget->joystick && !taker->widget->touchpad)
			throw Failure("a joystick to walk with", "it lies under " + taker->rect->Object()->name);
		PressFinger(LeftThumb, stickMiddle);
		game.Run(Game::restSeconds);
		holdsJoystick = true;
	}
	// Forward is a positive y, but pixels count downwards: with a reach of 100, {0, 1} puts the
	// thumb 100 pixels above the middle.
	MoveFinger(LeftThumb, stickMiddle + Vec2{direction.x, -direction.y} * stickReach);
	game.Run();
}

void Hands::ReleaseJoystick() {
	if (!holdsJoystick)
		return;
	holdsJoystick = false;
	LiftFinger(LeftThumb);
	game.Run(Game::restSeconds);
}

void Hands::PushJoystick(Vec2 direction, float seconds) {
	for (float time = 0; time < seconds; time += Game::frameTime)
		Steer(direction);
	ReleaseJoystick();
}

static float Flat(Vec3 way) { return std::hypot(way.x, way.z); }

// Returns the joystick's direction that moves the player along `way` in the world.
static Vec2 OnStick(Vec3 way) {
	// A camera that looks down has a short flat forward: at 60 degrees its length is 0.5, so 2
	// metres ahead give a product of 1, and the division makes it 2 again. Without it, slanting
	// ways would lean too far to the side.
	const Quat rotation = Camera::Current()->Object()->Rotation();
	const Vec3 forward = rotation.Forward(), right = rotation * Vec3{-1, 0, 0};
	const Vec2 stick = {way.x * right.x + way.z * right.z, (way.x * forward.x + way.z * forward.z) / std::max(0.01f, Flat(forward))};
	return stick * (1 / std::max(0.001f, stick.Length()));
}

// Leaves the joystick held, so that Follow can go on without a break; its callers release it.
// Returns false when the time is over or the path ends too early. `place` is asked again for each
// new path, since the target may move.
bool Hands::WalkTo(const std::function<Vec3()>& place, const std::function<bool()>& isThere, float seconds) {
	std::vector<Vec3> way;
	std::size_t next = 0;
	float wayTime = pathAge, restTime = 0;
	Vec3 restPlace = PlayersPlace();
	int detours = 0;
	for (float time = 0; !isThere(); time += Game::frameTime, wayTime += Game::frameTime, restTime += Game::frameTime) {
		if (time > seconds)
			return false;
		const Vec3 here = PlayersPlace();
		if (wayTime >= pathAge) {
			way = FindWay(here, place());
			if (way.empty())
				way = {here, place()}; // no path: walk straight on
			next = 1;
			wayTime = 0;
		}
		// Corners nearer than 0.25 metres count as passed. The last point is never skipped, as it
		// decides where to slow down and stop.
		while (next + 1 < way.size() && Flat(way[next] - here) < 0.25f)
			next++;
		const Vec3 step = way[std::min(next, way.size() - 1)] - here;
		if (next + 1 >= way.size() && Flat(step) < 0.15f)
			return false; // the path ends here
		// Slows down on the last stretch, so as not to run past the target: 0.4 metres before the
		// end the stick gets 0.6 of its reach, and below 0.2 metres it stays at 0.3.
		Steer(OnStick(step) * (next + 1 >= way.size() ? std::clamp(Flat(step) * 1.5f, 0.3f, 1.0f) : 1));

		if (Flat(PlayersPlace() - restPlace) > stuckWay) {
			restPlace = PlayersPlace();
			restTime = 0;
		} else if (restTime > stuckTime) { // something blocks the way: walk around it, left and right in turn
			ReleaseJoystick(); // the game may have released it
			const Vec2 ahead = OnStick(step);
			// The first detour goes left for 0.6 seconds, the second right for 0.8, the third left
			// for 1.0. The stick also points a little backwards, away from the obstacle. The
			// frames of a detour don't count towards `seconds`.
			const float side = detours++ % 2 ? 1 : -1;
			const float detourSeconds = 0.4f + 0.2f * float(detours);
			for (float detour = 0; detour < detourSeconds - Game::frameTime / 2; detour += Game::frameTime)
				Steer(Vec2{ahead.y * side, -ahead.x * side} * 0.8f + ahead * -0.3f);
			wayTime = pathAge;
			restTime = 0;
		}
	}
	return true;
}

static std::string ToText(Vec3 place) {
	return Format("{0} {1}", std::round(place.x * 10) / 10, std::round(place.z * 10) / 10);
}

void Hands::WalkTo(Vec3 place, float within, const std::string& name) {
	const float seconds = 20 + Flat(place - PlayersPlace()) * 1.5f;
	const bool isThere = WalkTo([&] { return place; }, [&] { return Flat(place - PlayersPlace()) <= within; }, seconds);
	ReleaseJoystick();
	if (!isThere)
		throw Failure("to walk to " + name, "the player got to " + ToText(PlayersPlace()) + " only");
}

void Hands::WalkTo(const std::string& name, float within) {
	if (!game.RunUntil([&] { return bool(FindThing(name)); }, patience))
		throw Failure("to walk to " + name, "there is no such thing in the scene");
	Ref<SceneObject> thing = FindThing(name);
	// If the thing is gone or inactive, another one of the same name may take its place, so the
	// target can change on the way.
	const auto place = [&] {
		if (!thing || !thing->IsActiveInScene())
			thing = FindThing(name);
		if (!thing)
			throw Failure("to walk to " + name, "it is gone");
		return NearestEdge(thing);
	};
	const auto isNear = [&] { return thing && DistanceTo(thing) <= within; };
	float hiddenTime = 0; // seconds near the thing without seeing it; a hen may stand in front of it
	// The walk asks this once a frame, so each call near the thing adds one frame's time. After
	// 1.2 seconds the player counts as there even if the thing stays hidden.
	const auto isThere = [&] {
		bool isSeen = false;
		if (isNear()) {
			PointOn(thing, &isSeen);
			hiddenTime += Game::frameTime;
		}
		return isSeen || hiddenTime > stuckTime;
	};
	const float seconds = 20 + DistanceTo(thing) * 1.5f;
	const bool hasArrived = WalkTo(place, isThere, seconds) || isNear(); // not all things can be seen
	ReleaseJoystick();
	if (!hasArrived)
		throw Failure("to walk to " + name, thing ? "the player got to " + ToText(PlayersPlace()) + ", " + ToText(DistanceTo(thing)) + " m away" : "it is gone");
}

// ---- looking

// Finds a point where the touchpad takes the touch, far from the edges.
static bool FindPad(Vec2& point) {
	const Vec2 screen = ScreenSize();
	for (const float y : {0.4f, 0.5f, 0.3f, 0.6f, 0.2f, 0.7f})
		for (const float x : {0.65f, 0.7f, 0.6f, 0.75f, 0.55f, 0.8f, 0.5f}) {
			point = screen * Vec2{x, y};
			if (const Shown* taker = FindTaker(point); taker && taker->widget->touchpad)
				return true;
		}
	return false;
}

void Hands::Swipe(Vec2 way) {
	constexpr float tapLike = 30;
	// 10 pixels to the right become 70 to the right and 60 back. The first part is always longer
	// than tapLike, so the inner call doesn't split again.
	if (way.Length() < tapLike) { // such a short swipe would be a tap, so swipe too far and back again
		const Vec2 aside{2 * tapLike, 0};
		Swipe(way + aside);
		way = aside * -1;
	}
	Vec2 from;
	if (!game.RunUntil([&] { return FindPad(from); }, patience))
		throw Failure("a touchpad to look around with", "on the screen: " + NamesOfControls());
	PressFinger(RightThumb, from);
	game.Run();
	const int steps = std::max(1, int(way.Length() / (swipeSpeed * Game::frameTime)));
	for (int i = 1; i <= steps; i++) {
		MoveFinger(RightThumb, from + way * (float(i) / float(steps)));
		game.Run();
	}
	LiftFinger(RightThumb);
	game.Run();
}

static constexpr float degreesOfRadian = 180 / std::numbers::pi_v<float>;

// Returns the angles of a direction in degrees: to the right, and upwards.
static Vec2 Angles(Vec3 direction) {
	// Right is -x when looking along z, as in OnStick, hence the minus: {-1, 0, 1} is 45 degrees
	// to the right.
	return {-std::atan2(direction.x, direction.z) * degreesOfRadian, std::atan2(direction.y, Flat(direction)) * degreesOfRadian};
}

// Turns 350 degrees into -10, so that the view takes the short way round.
static float Shortest(float degrees) { return std::remainder(degrees, 360.0f); }

static Vec2 LookAngles() { return Angles(Camera::Current()->Object()->Rotation().Forward()); }

static bool IsInMiddle(Ref<SceneObject> thing) {
	const Ref<Camera> camera = Camera::Current();
	for (const RayHit& hit : CastRayThrough(camera->Object()->Position(), camera->Object()->Rotation().Forward(), 50, allLayers, Triggers::Ignore))
		if (!camera->Object()->IsBelow(*hit.object))
			return hit.object->IsBelow(*thing);
	return false;
}

static Vec3 WayTo(Ref<SceneObject> thing) { return (PointOn(thing) - Camera::Current()->Object()->Position()).Normalized(); }

// Returns the angle between the middle of the view and the thing, in degrees.
static float MissOf(Ref<SceneObject> thing) { return std::acos(std::min(1.0f, Dot(Camera::Current()->Object()->Rotation().Forward(), WayTo(thing)))) * degreesOfRadian; }

// Swipes towards the thing. Returns true, without a swipe, if it is in the middle already.
bool Hands::TurnTo(Ref<SceneObject> thing) {
	// Within 8 degrees it is enough that the ray hits the thing, so a wide one needn't be centred.
	// Otherwise it has to come within 1 degree.
	if (const float miss = MissOf(thing); miss < 1 || (miss < 8 && IsInMiddle(thing)))
		return true;
	const Vec2 wanted = Angles(WayTo(thing)), before = LookAngles();
	// Turns angles into pixels. At the initial 0.1 degrees a pixel, 90 degrees to the right need
	// 900 pixels; this swipe stops at 400, and later calls do the rest.
	Vec2 way = {Shortest(wanted.x - before.x) / degreesForPixel.x, (wanted.y - before.y) / degreesForPixel.y};
	way = way * std::min(1.0f, 400 / way.Length());
	Swipe(way);
	Vec2 after = LookAngles();
	// Waits until the view moves less than 0.05 degrees between two checks. The comparison with
	// `before` keeps a view that hasn't begun to turn from counting as still.
	game.RunUntil([&] { // the view may follow the finger softly
		const Vec2 last = after;
		after = LookAngles();
		return std::abs(Shortest(after.x - last.x)) + std::abs(after.y - last.y) < 0.05f && !(last == before);
	}, 0.5f);
	// A swipe of 200 pixels that turned the view by 30 degrees gives 0.15 degrees a pixel. Tiny
	// swipes and turns are left out, as they measure too roughly. The sign is kept, so inverted
	// axes work too, and the lower limit keeps the division above away from zero.
	const auto learn = [](float& degrees, float turned, float pixels) {
		if (std::abs(pixels) > 3 && std::abs(turned) > 0.3f)
			degrees = std::copysign(std::clamp(std::abs(turned / pixels), 0.005f, 2.0f), turned / pixels);
	};
	learn(degreesForPixel.x, Shortest(after.x - before.x), way.x);
	learn(degreesForPixel.y, after.y - before.y, way.y);
	return false;
}

void Hands::LookAt(const std::string& name) {
	if (!game.RunUntil([&] { return FindThing(name) && Camera::Current(); }, patience))
		throw Failure("to look at " + name, "there is no such thing in the scene");
	const Ref<SceneObject> thing = FindThing(name);
	for (int tries = 0; tries < 40 && thing; tries++)
		if (TurnTo(thing))
			return;
	throw Failure("to look at " + name, thing ? "it stays " + ToText(std::round(MissOf(thing))) + " degrees beside the middle" : "it is gone");
}

// Walks and turns at once, to catch someone who runs away.
void Hands::Follow(const std::string& name) {
	constexpr float armsLength = 1, bodysWidth = 10, glanceSeconds = 0.3f, longest = 60;
	if (!game.RunUntil([&] { return bool(FindThing(name)); }, patience))
		throw Failure("to follow " + name, "there is no such thing in the scene");
	const Ref<SceneObject> thing = FindThing(name);
	const auto isNear = [&] { return !thing || DistanceTo(thing) <= armsLength; };
	bool isCaught = false;
	// Each round walks for about 0.3 seconds and then turns with the right thumb while the left
	// one can stay on the joystick. It ends when the thing is within 1 metre and 10 degrees, when
	// it is gone, or after 60 seconds of game time.
	for (const double begin = GameTime(); thing && !isCaught && GameTime() < begin + longest;) {
		if (WalkTo([&] { return thing ? thing->Position() : PlayersPlace(); }, isNear, glanceSeconds))
			Steer({0, 0.5f}); // near enough: keeps walking slowly
		if (thing)
			TurnTo(thing);
		isCaught = thing && isNear() && MissOf(thing) < bodysWidth;
	}
	ReleaseJoystick();
	if (!isCaught)
		throw Failure("to follow " + name, thing ? "it is " + ToText(DistanceTo(thing)) + " m ahead" : "it is gone");
}

void Hands::TapThing(const std::string& name) {
	TapThing([&] { return FindThing(name); }, name);
}

void Hands::TapThing(const std::function<Ref<SceneObject>()>& find, const std::string& name) {
	Vec2 point;
	// Asks `find` anew at each check, as the thing may change or vanish. The check that succeeds
	// leaves the place to tap in `point`.
	const auto isOnScreen = [&] {
		const Ref<SceneObject> thing = find();
		return thing && Camera::Current() && Camera::Current()->ToScreen(PointOn(thing), point) && point.x > 0 && point.y > 0 && point.x < ScreenSize().x && point.y < ScreenSize().y;
	};
	if (!game.RunUntil(isOnScreen, patience))
		throw Failure("to tap " + name, find() ? "it isn't in view" : "there is no such thing in the scene");
	Tap(point);
}
