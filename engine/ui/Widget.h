#pragma once
#include "engine/ui/Letters.h"
#include "engine/ui/Widgets.h"

#include <algorithm>

// For the engine's own source files: the data about widgets that layout, drawing and touches share.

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

// Converts units of a canvas to pixels, with 0,0 in the upper left corner.
struct Placement {
	Vec2 x{1, 0}, y{0, 1}, at;
	Vec2 operator*(Vec2 point) const { return Turn(point) + at; }
	Vec2 Turn(Vec2 way) const { return x * way.x + y * way.y; }
	Placement operator*(const Placement& first) const { return {Turn(first.x), Turn(first.y), *this * first.at}; }
	Vec2 Back(Vec2 pixels) const { // from pixels to units
		const Vec2 way = pixels - at;
		const float area = x.x * y.y - x.y * y.x;
		return area == 0 ? Vec2{1e9f, 1e9f} : Vec2{(way.x * y.y - way.y * y.x) / area, (way.y * x.x - way.x * x.y) / area};
	}
};

// The behaviours that make an object a widget. They are looked up again only when the object gains or loses a behaviour.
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
	Vec2 shift;        // units from its place in the layout to where it is shown, such as a joystick below a thumb
	TextBox text;
	int translation = -1; // `screen.translation` when the text was shown; it is translated again when that changes
	std::string shownText; // the label's text, before the translation
	float press = 0;   // 0 to 1: how far it is pressed down
	bool isHeld = false;
	Placement toPixels; // at the last layout

	SceneObject& Object() const { return *rect->Object(); }
	bool IsControl() const { return button || toggle || slider || dropDown || input; }
	ScreenBox Area() const { return {rect->low, rect->high}; }
	float PressedScale() const { return 1 - 0.05f * press; } // a pressed widget is drawn a little smaller

	// Returns the widget of an object, updated with all active ones below it; nullptr if the object has no Rect.
	static Widget* Gather(SceneObject& object);
};

// Gives every widget below the canvas its place.
void Arrange(Widget& canvas, const ScreenBox& whole, const ScreenBox& safe);

// ---- what is on the screen, as the last layout left it

// A widget on the screen. AllShown() lists them in the order of drawing.
struct Shown {
	Ref<Rect> rect; // none: the widget has been destroyed since
	Widget* widget; // valid as long as `rect` isn't none
	ScreenBox clip; // in pixels
	int order = 0;  // of its canvas
	float opacity = 1;
	float press = 0;
	bool isOff = false, isChosen = false; // it belongs to a control that is switched off, or to the chosen button
	bool takesTaps = true;
	int world = -1; // index in StandingCanvases(); -1: it is on the screen itself
};

// A canvas that stands in the world. StandingCanvases() lists the farthest first.
struct StandingCanvas {
	Ref<Canvas> canvas;
	Pose pose;
	float distance;
	float scale; // pixels to a unit; more when it is near, so that texts are sharp
	bool isInHands; // on a thing in the player's hands
};
const std::vector<StandingCanvas>& StandingCanvases();

const std::vector<Shown>& AllShown();
const Shown* FindTaker(Vec2 pixels); // the widget that would get a touch there, or nullptr
const Shown* FindButton(Key key);    // the button that this key presses now, or nullptr
bool IsInReach(const Shown& shown);  // whether a finger at its middle would touch it; keys can't press what is covered
std::size_t Caret();                 // byte in the focused field's text at which the next letter is inserted
float PixelsPerUnit();
std::string ShownText(const Label& label); // its text in the player's language
const Panel* FindPlate(const std::string& sprite); // a plate of content/Plates.json, or nullptr
void RunAll(const std::vector<Command>& commands, const Behaviour& control, const std::string& value);
void FollowFingers(); // call at the beginning of a frame
void ForgetFingers();
void PaintWidgets();
void PaintInWorld(const float* toPicture);
void EndPainting();
