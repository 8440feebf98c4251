#pragma once
#include "engine/ui/Letters.h"
#include "engine/ui/Widgets.h"

#include <algorithm>

// For the engine's own source files: a widget as layout, painter and fingers see it.

struct ScreenBox {
	Vec2 low, high; // y grows upwards
	Vec2 Size() const { return high - low; }
	Vec2 Middle() const { return (low + high) * 0.5f; }
	bool IsEmpty() const { return low.x >= high.x || low.y >= high.y; }
	bool Holds(Vec2 point) const { return point.x >= low.x && point.y >= low.y && point.x < high.x && point.y < high.y; }
	Vec2 Nearest(Vec2 point) const { return {std::max(low.x, std::min(point.x, high.x)), std::max(low.y, std::min(point.y, high.y))}; }
	ScreenBox Moved(Vec2 by) const { return {low + by, high + by}; }
	ScreenBox Inside(const Insets& insets) const { return {low + Vec2{insets.left, insets.bottom}, high - Vec2{insets.right, insets.top}}; }
	ScreenBox Common(const ScreenBox& other) const {
		return {{std::max(low.x, other.low.x), std::max(low.y, other.low.y)}, {std::min(high.x, other.high.x), std::min(high.y, other.high.y)}};
	}
};

// From the units of a canvas to pixels, 0,0 the upper left.
struct Placement {
	Vec2 x{1, 0}, y{0, 1}, at;
	Vec2 operator*(Vec2 point) const { return Turn(point) + at; }
	Vec2 Turn(Vec2 way) const { return x * way.x + y * way.y; }
	Placement operator*(const Placement& first) const { return {Turn(first.x), Turn(first.y), *this * first.at}; }
	Vec2 Back(Vec2 pixels) const {
		const Vec2 way = pixels - at;
		const float area = x.x * y.y - x.y * y.x;
		return area == 0 ? Vec2{1e9f, 1e9f} : Vec2{(way.x * y.y - way.y * y.x) / area, (way.y * x.x - way.x * x.y) / area};
	}
};

// What an object shows and takes: its behaviours, found once and kept until it gains or loses one.
struct Widget {
	Rect* rect = nullptr;
	Canvas* canvas = nullptr;
	SafeArea* safeArea = nullptr;
	Panel* panel = nullptr;
	Image* image = nullptr;
	Label* label = nullptr;
	Fade* fade = nullptr;
	Mask* mask = nullptr;
	Row* row = nullptr;
	Column* column = nullptr;
	Grid* grid = nullptr;
	Button* button = nullptr;
	Toggle* toggle = nullptr;
	Slider* slider = nullptr;
	DropDown* dropDown = nullptr;
	Input* input = nullptr;
	Scroll* scroll = nullptr;
	Joystick* joystick = nullptr;
	Touchpad* touchpad = nullptr;
	bool listens = false; // a behaviour is a PointerListener
	int behaviourCount = -1;

	std::vector<Widget*> children; // those that are active
	Vec2 shift;        // moved there by a finger or by the engine, on top of the layout
	TextBox text;
	int translation = -1; // the translator's count when the text was shown
	std::string shownText; // before the translation
	float press = 0;   // 0 to 1: how far it is pressed down
	bool isHeld = false;
	Placement toPixels; // as it was shown last

	SceneObject& Object() const { return *rect->Object(); }
	bool IsControl() const { return button || toggle || slider || dropDown || input; }
	ScreenBox Area() const { return {rect->low, rect->high}; }

	// The widget of an object with all active ones below it; nullptr without a Rect.
	static Widget* Gather(SceneObject& object);
};

// Gives every widget below the canvas its place.
void Arrange(Widget& canvas, const ScreenBox& whole, const ScreenBox& safe);

// ---- what is on the screen, as the last layout left it

// Something on the screen, in the order of drawing.
struct Shown {
	Ref<Rect> rect; // it may end before the next frame
	Widget* widget; // as long as that lives
	ScreenBox clip; // in pixels
	int order = 0;  // of its canvas
	float opacity = 1;
	float press = 0;
	bool isOff = false, isChosen = false; // how a control above it wants it to look
	bool takesTaps = true;
	int world = -1; // the canvas in the world that it belongs to
};

// A canvas that stands in the world; the farthest come first.
struct StandingCanvas {
	Ref<Canvas> canvas;
	Pose pose;
	float distance;
	float scale; // pixels to a unit, so that texts are as sharp as they are near
	bool isInHands; // on a thing that somebody holds before the camera
};
const std::vector<StandingCanvas>& StandingCanvases();

const std::vector<Shown>& AllShown();
const Shown* FindTaker(Vec2 pixels); // who would get a touch there; nullptr: nobody
const Shown* FindButton(Key key);    // which this key presses now
bool IsInReach(const Shown& shown);  // whether a finger at its middle would touch it: keys do no more than fingers could
std::size_t Caret();                 // before which byte of the field that has the focus the next letter comes
float PixelsPerUnit();
std::string ShownText(const Label& label); // in the player's language
const Panel* FindPlate(const std::string& sprite); // of content/Plates.json
void RunAll(const std::vector<Command>& commands, const Behaviour& control, const std::string& value);
void FollowFingers(); // at the beginning of a frame
void ForgetFingers();
void PaintWidgets();
void PaintInWorld(const float* toPicture);
void EndPainting();
