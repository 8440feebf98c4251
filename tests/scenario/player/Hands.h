#pragma once
#include "Game.h"

#include "engine/core/Colour.h"
#include "engine/core/Pose.h"
#include "engine/core/SceneObject.h"

struct Shown;

enum Finger { Forefinger, LeftThumb, RightThumb };

// The player's hands: they only touch the screen.
class Hands {
public:
	explicit Hands(Game& game) : game(game) {}

	// Waits until the control can be used and nothing lies over it, scrolls it into view, and taps it.
	void Press(const std::string& control, float holdSeconds = 0);
	void Slide(const std::string& slider, float share);
	void DragControl(const std::string& control, const std::string& to);
	void Tap(Vec2 pixels, float holdSeconds = 0);
	void Drag(Vec2 from, Vec2 to, float seconds);

	void PushJoystick(Vec2 direction, float seconds); // y forward
	void WalkTo(Vec3 place, float within, const std::string& name);
	void WalkTo(const std::string& thing, float within);
	void LookAt(const std::string& thing);
	void Follow(const std::string& thing);
	void TapThing(const std::string& thing);
	void PlayAtRandom(float seconds); // follows plans, but is easily diverted (Whims.cpp)
	void Serve(bool isWrongFirst); // serves the next customer at the till where the player stands (Serving.cpp)

private:
	void TryTo(const std::string& what, const std::function<void()>& act);
	void TypeWithBothThumbs(const std::function<Ref<SceneObject>()>& nextButton);
	void TapThing(const std::function<Ref<SceneObject>()>& find, const std::string& name);
	Vec2 Reach(const std::string& control); // waits for the control; returns a point that takes a tap, in pixels
	bool ScrollTo(const Shown& control);    // scrolls one step towards it; false: it is in no list, or in its middle
	void Steer(Vec2 direction);
	void ReleaseJoystick();
	bool WalkTo(const std::function<Vec3()>& place, const std::function<bool()>& isThere, float seconds);
	void Swipe(Vec2 way);
	bool TurnTo(Ref<SceneObject> thing);

	Game& game;
	std::string lastPressed;        // a control
	Vec2 lastPlace{-100, -100};     // where it was, in pixels
	bool holdsJoystick = false;
	Vec2 stickMiddle;
	float stickReach = 1;          // pixels
	Vec2 degreesForPixel{0.1f, -0.1f}; // how far a swipe turns the view; measured with each swipe
};
