#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"
#include "engine/input/Input.h"

struct Widget;

// The widgets of which screens are made. Each is a behaviour on a scene object that has a Rect. Children are drawn
// above their parents, later ones above earlier ones. Changes are laid out by the next frame.

// The place and size of a widget on its parent. Units: the screen is 720 high, or 960 wide if it is narrower than 4:3;
// y goes up. `offset` leads from the anchor to the pivot.
class Rect : public Behaviour {
public:
	Vec2 FIELD(anchorMin){0.5f, 0.5f};
	Vec2 FIELD(anchorMax){0.5f, 0.5f};
	Vec2 FIELD(pivot){0.5f, 0.5f};
	Vec2 FIELD(size){100, 100}; // added to the size that the anchors span
	Vec2 FIELD(offset);
	float FIELD(turn) = 0; // degrees

	// The area that the last layout gave it. 0,0 is the lower left corner of the screen, or the middle of a canvas in the world.
	Vec2 Low() const { return low; }
	Vec2 High() const { return high; }
	Vec2 Extent() const { return high - low; }
	Vec2 Middle() const { return (low + high) * 0.5f; }
	Vec2 OnScreen() const; // its middle in pixels, 0,0 the upper left
	void ArrangeNow();     // arranges the whole screen at once, and not only in the next frame
	void ReleaseFinger();  // ends a touch; the finger has to touch the widget again

	Vec2 low, high; // set by the layout
	Widget* widget = nullptr; // the engine's own data about it; nullptr before its first layout
	~Rect() override;

	// Animators move, turn, scale and fade the widget by these, with all that lies below it. It turns and scales about its pivot.
	Vec2 motionOffset;
	float motionTurn = 0, motionScale = 1, motionOpacity = 1;
};

// The top of a tree of widgets. Canvases on the screen are drawn in ascending `order`. A canvas inside another one
// lies where its parent puts it, but is drawn in its own `order`. If the two orders differ, masks above it don't cut it off.
class Canvas : public Behaviour {
public:
	int FIELD(order) = 0;
	bool FIELD(isInWorld) = false; // stands in the scene at its object, `unitsPerMetre` to a metre
	float FIELD(unitsPerMetre) = 200;
	bool FIELD(facesCamera) = false;
	bool FIELD(isBeacon) = false; // seen through walls; from some distance on, it doesn't get smaller
	void OnEnabled() override;
	void OnDisabled() override;
};

class SafeArea : public Behaviour {}; // as large as the screen without its notches

// A plate with round corners.
class Panel : public Behaviour {
public:
	Colour FIELD(colour){0.2f, 0.129f, 0.09f, 0.62f};
	float FIELD(radius) = 0;
	float FIELD(rim) = 0;
	Colour FIELD(rimColour){1, 0.949f, 0.82f, 0.35f};
	float FIELD(shadow) = 0;
	bool FIELD(blocks) = false; // taps don't reach what lies behind it
};

class Image : public Behaviour {
public:
	SpriteName FIELD(sprite);
	Colour FIELD(colour);
	float FIELD(fill) = 1; // the shown share, from the left
	void Show(const SpriteName& newSprite) { sprite = newSprite; }
};

enum class Align { Left, Middle, Right, TopLeft, Top, TopRight, BottomLeft, Bottom, BottomRight };

class Label : public Behaviour {
public:
	std::string FIELD(text);
	float FIELD(size) = 21;
	Colour FIELD(colour){1, 0.969f, 0.902f};
	Align FIELD(align) = Align::Middle;
	float FIELD(least) = 0.7f; // share of its size to which it shrinks when the text is too long
	bool FIELD(wrap) = false;
	bool FIELD(fit) = false;   // in a Row, as wide as its text; in a Column, as high
	bool FIELD(rich) = true;   // <color=#FFAE00>, <b>, <size=30>
	bool FIELD(isTranslated) = true; // false: a name, or another text that is the same in every language
	SpriteName FIELD(icon);          // shown before the text, such as a coin before a price
	void Show(const std::string& newText) { text = newText; }
	Vec2 TextSize() const; // size of the text as arranged in its Rect
};

// Sets the opacity of a widget with all that lies below it. At 0, taps go through.
class Fade : public Behaviour {
public:
	float FIELD(opacity) = 1;
	bool FIELD(takesTaps) = true;
};

// ---- controls

enum class WhenOff { Grey, Plain, Chosen, Unchanged };

class Button : public Behaviour {
public:
	std::vector<Command> FIELD(press); // run by a tap, which begins and ends on the button
	std::vector<Command> FIELD(down);
	std::vector<Command> FIELD(up);
	std::string FIELD(value);          // argument for commands that take one but don't name it
	bool FIELD(isUsable) = true;
	WhenOff FIELD(whenOff) = WhenOff::Grey;
	std::vector<Ref<SceneObject>> FIELD(hides); // deactivated by a press
	bool FIELD(skipsDoubleTap) = false; // the second tap does nothing, since it would undo the first one, or already mean the next guest
	bool FIELD(covers) = false;        // lies over other controls on purpose: shows no key, and the test of screen shapes skips it
	Key FIELD(key) = Key::None;        // presses the button too, unless something covers it
	Key FIELD(alsoKey) = Key::None;    // a second one, such as the key that opened the window which this button closes

	Event<> onPress, onDown, onUp;
	void Press();
};

inline Event<> onClick; // raised after a tap on a button, toggle or drop-down, but not for buttons with `down` commands

class Toggle : public Behaviour {
public:
	bool FIELD(on) = false;
	Ref<SceneObject> FIELD(mark);         // shown while it is on
	std::vector<Command> FIELD(change);   // given "true" or "false"
	std::string FIELD(group);             // of toggles with the same group below the same canvas, only one is on
	bool FIELD(isUsable) = true;
	Event<bool> onChange;
	void Set(bool newOn); // calls the handlers if the value changes
};

class Slider : public Behaviour {
public:
	Ref<SceneObject> FIELD(fill);
	Ref<SceneObject> FIELD(handle);
	std::vector<Command> FIELD(change); // given the value
	bool FIELD(isWhole) = false;
	bool FIELD(isUsable) = true;
	Event<float> onChange;

	float Value() const { return value; }
	float Min() const { return min; }
	float Max() const { return max; }
	void Set(float newValue); // Set, SetMin and SetMax keep the value between min and max
	void SetMin(float newMin);
	void SetMax(float newMax);

	float FIELD(min) = 0;
	float FIELD(max) = 1;
	float FIELD(value) = 0;
};

class DropDown : public Behaviour {
public:
	std::vector<std::string> FIELD(options);
	int FIELD(chosen) = 0;
	Ref<SceneObject> FIELD(caption); // its label shows the chosen option
	Ref<SceneObject> FIELD(list);
	Ref<SceneObject> FIELD(option);  // template, copied for each option
	std::vector<Command> FIELD(change);
	Event<int> onChange;
	void Set(int index);
	void SetOptions(std::vector<std::string> newOptions);
	void Open(bool open); // false: closes the list
	bool IsOpen() const;
};

class Input : public Behaviour {
public:
	std::string FIELD(value);
	Ref<SceneObject> FIELD(text); // the label that shows it
	int FIELD(most) = 20;         // letters
	std::vector<Command> FIELD(submit); // given the text
	bool FIELD(isUsable) = true;
	Event<std::string> onChange, onSubmit;
	void Set(const std::string& newValue);
	void Submit();
	bool HasFocus() const; // the player writes into it
};

// A list that fingers scroll. Child 0 is the window, with a Mask; the window's child 0 is the content that moves.
class Scroll : public Behaviour {
public:
	bool FIELD(vertical) = true;
	bool FIELD(horizontal) = false;
	void ScrollTo(Ref<SceneObject> child);
	void ScrollTo(Vec2 share); // 0,0: the beginning
	Vec2 place, speed, range; // for the engine: how far the content is scrolled, units a second, and how far it can be scrolled
};

// Cuts its children off at its edges. With `cutOut`, it is a hole in widgets whose Mask has `outside`.
class Mask : public Behaviour {
public:
	bool FIELD(cutOut) = false;
	bool FIELD(outside) = false; // the widget isn't drawn in holes, and cuts nothing off
	float FIELD(radius) = 22; // of a hole's corners
};

// ---- layouts

class Row : public Behaviour { // children with stretched anchors share the room that the others leave
public:
	float FIELD(spacing) = 0;
	Insets FIELD(insets);
	float FIELD(align) = 0; // 0 to 1: where the children stand if they don't fill the row
	float FIELD(fit) = 0;   // not 0: as long as the children need, but at most this long
};

class Column : public Behaviour {
public:
	float FIELD(spacing) = 0;
	Insets FIELD(insets);
	float FIELD(align) = 0;
	float FIELD(fit) = 0;
};

class Grid : public Behaviour {
public:
	Vec2 FIELD(cell){100, 100};
	Vec2 FIELD(spacing);
	Insets FIELD(insets);
	float FIELD(align) = 0;
	bool FIELD(fit) = false; // as high as its rows
};

// ---- joystick and touchpad

// Jumps to where the thumb lands; also takes the move keys and the left stick.
class Joystick : public Behaviour {
public:
	Ref<SceneObject> FIELD(knob);
	float FIELD(reach) = 62;
	Vec2 Direction() const; // y forward, length up to 1
	void Release();         // stops it until it is touched again, or a move key is pressed again
	Vec2 direction;
	int finger = -1;
	Vec2 place;                // units from its place in the layout to where it jumped
	bool waitsForKeys = false; // after Release(), ignores the move keys until they are let go
};

// The area in which a finger looks around; also takes the captured mouse and the right stick.
class Touchpad : public Behaviour {
public:
	float FIELD(sensitivity) = 8; // the player's setting; the code that turns the camera multiplies Movement() by it
	Vec2 Movement() const; // of this frame, in units of the canvas, y up
	void Release();
	Vec2 movement;
	int finger = -1;
};

// A behaviour that derives from PointerListener is called for touches on its object's widget. A touch belongs to the
// uppermost widget that takes it, until the finger is lifted.
struct Pointer {
	int finger;
	Vec2 position; // in pixels, 0,0 the upper left
	Vec2 movement;
};
class PointerListener {
public:
	virtual ~PointerListener() = default;
	virtual void OnPointerDown(const Pointer&) {}
	virtual void OnPointerUp(const Pointer&) {}
	virtual void OnPointerClick(const Pointer&) {}
	virtual void OnDragBegin(const Pointer&) {}
	virtual void OnDrag(const Pointer&) {}
	virtual void OnDragEnd(const Pointer&) {}
};

bool IsOverWidget(Vec2 screenPoint); // whether a widget takes taps there; the touchpad doesn't count

// Sets what notches and round corners cover, in pixels from each edge.
void SetNotches(Insets pixels);

// Sets each reference field of the behaviour that is still none to the nearest widget below it with the field's name,
// such as "title" or "pausePanel". Logs an error for a widget that isn't found.
void FindWidgets(Behaviour& owner);

// Sets the function that translates the texts of labels. Set it again when the language changes: all labels follow
// at once. With hasEasternDigits, 0–9 are shown as ٠–٩.
using Translator = std::string (*)(const std::string& text);
void SetTranslator(Translator translator, bool hasEasternDigits = false);
