#pragma once
#include "engine/core/Asset.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Colour.h"
#include "engine/input/Input.h"

struct Widget;

// What the screens are made of. Every widget is a behaviour on a scene object that has a Rect; children
// lie above their parents, later ones above earlier ones. Layout has run by the next frame.

// The place of a widget: where on its parent it hangs, and how large it is. Units: the screen is 720
// high, y goes up, offsets count from the anchor to the pivot.
class Rect : public Behaviour {
public:
	Vec2 FIELD(anchorMin){0.5f, 0.5f};
	Vec2 FIELD(anchorMax){0.5f, 0.5f};
	Vec2 FIELD(pivot){0.5f, 0.5f};
	Vec2 FIELD(size){100, 100}; // on top of what the anchors span
	Vec2 FIELD(offset);
	float FIELD(turn) = 0; // degrees

	// As the last layout left it. Units of the canvas, 0,0 the lower left.
	Vec2 Low() const { return low; }
	Vec2 High() const { return high; }
	Vec2 Extent() const { return high - low; }
	Vec2 Middle() const { return (low + high) * 0.5f; }
	Vec2 OnScreen() const; // its middle in pixels, 0,0 the upper left
	void ArrangeNow();     // with everything else on the screen
	void ReleaseFinger();  // whoever touches it has to touch anew

	Vec2 low, high; // set by the layout
	Widget* widget = nullptr; // what the engine keeps of it
	~Rect() override;

	// What an animator adds, to everything below it too. Turns and sizes change about the pivot.
	Vec2 motionOffset;
	float motionTurn = 0, motionScale = 1, motionOpacity = 1;
};

// The top of a tree of widgets. Those on the screen are drawn in the order of their numbers; one inside
// another lies in its place, but is drawn in its own order and never cut off.
class Canvas : public Behaviour {
public:
	int FIELD(order) = 0;
	bool FIELD(isInWorld) = false; // stands in the scene at its object, `unitsPerMetre` to a metre
	float FIELD(unitsPerMetre) = 200;
	bool FIELD(facesCamera) = false;
	bool FIELD(isBeacon) = false; // seen through walls, and from afar as large as an icon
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
	bool FIELD(blocks) = false; // taps end here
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
	bool FIELD(shrink) = true; // down to 70 % when the text is too long
	bool FIELD(wrap) = false;
	bool FIELD(fit) = false;   // as wide as its text
	bool FIELD(rich) = true;   // <color=#FFAE00>, <b>, <size=30>
	bool FIELD(isTranslated) = true; // not a name or another text that stays as it is
	SpriteName FIELD(icon);          // before the text, as a coin before its price
	void Show(const std::string& newText) { text = newText; }
	Vec2 TextSize() const; // in the room it has
};

// A whole branch of widgets with one opacity; 0 lets taps through.
class Fade : public Behaviour {
public:
	float FIELD(opacity) = 1;
	bool FIELD(takesTaps) = true;
};

// ---- controls

enum class WhenOff { Grey, Plain, Chosen, Unchanged };

class Button : public Behaviour {
public:
	std::vector<Command> FIELD(press); // a whole press and release on it
	std::vector<Command> FIELD(down);
	std::vector<Command> FIELD(up);
	std::string FIELD(value);          // handed to those that take one and name none
	bool FIELD(isUsable) = true;
	WhenOff FIELD(whenOff) = WhenOff::Grey;
	std::vector<Ref<SceneObject>> FIELD(hides); // switched off by a press
	bool FIELD(covers) = false;        // lies over other controls on purpose
	Key FIELD(key) = Key::None;        // presses it too, wherever a finger could
	Key FIELD(alsoKey) = Key::None;    // so does this one: what a key opened, it closes again

	Event<> onPress, onDown, onUp;
	void Press(); // as if it were pressed
};

inline Event<> onClick; // a button, toggle or list was pressed, and has done its work. Those that work while they are touched don't tell

class Toggle : public Behaviour {
public:
	bool FIELD(on) = false;
	Ref<SceneObject> FIELD(mark);         // shown while it is on
	std::vector<Command> FIELD(change);   // given "true" or "false"
	std::string FIELD(group);             // one of those with the same name, under the same screen, is on
	bool FIELD(isUsable) = true;
	Event<bool> onChange;
	void Set(bool newOn); // tells the handlers when it is a change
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
	void Set(float newValue); // all three keep the value between the ends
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
	Ref<SceneObject> FIELD(caption); // its label
	Ref<SceneObject> FIELD(list);
	Ref<SceneObject> FIELD(option);  // copied for each
	std::vector<Command> FIELD(change);
	Event<int> onChange;
	void Set(int index);
	void SetOptions(std::vector<std::string> newOptions);
	void Open(bool open); // as a tap does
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

// Child 0 is the window, with a Mask; the window's child 0 is the content, dragged along.
class Scroll : public Behaviour {
public:
	bool FIELD(vertical) = true;
	bool FIELD(horizontal) = false;
	void ScrollTo(Ref<SceneObject> child);
	void ScrollTo(Vec2 share); // 0,0: the beginning
	Vec2 place, speed, range; // how far the content is dragged and may be, for the engine
};

// Without switches it cuts its children off. `cutOut` marks a hole, `outside` draws only where no hole is.
class Mask : public Behaviour {
public:
	bool FIELD(cutOut) = false;
	bool FIELD(outside) = false;
	float FIELD(radius) = 22; // of a hole's corners
};

// ---- layouts

class Row : public Behaviour { // children with stretched anchors share the rest
public:
	float FIELD(spacing) = 0;
	Insets FIELD(insets);
	float FIELD(align) = 0; // 0 to 1
	float FIELD(fit) = 0;   // shrinks to its children, at most this long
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

// ---- the player's hands

// Jumps to where the thumb lands; also takes the move keys and the left stick.
class Joystick : public Behaviour {
public:
	Ref<SceneObject> FIELD(knob);
	float FIELD(reach) = 62;
	Vec2 Direction() const; // y forward, length up to 1
	void Release();         // lets go, until the next touch
	Vec2 direction;
	int finger = -1;
	Vec2 place;                // where it jumped to, from its own
	bool waitsForKeys = false; // to be let go as well
};

// Where a finger looks around; also takes the captured mouse and the right stick.
class Touchpad : public Behaviour {
public:
	float FIELD(sensitivity) = 8; // as the player sets it; who turns the camera multiplies with it
	Vec2 Movement() const; // of this frame, in units of the canvas, y up
	void Release();
	Vec2 movement;
	int finger = -1;
};

// Told what fingers do on the object's widget or below it: behaviours derive from it. A touch belongs to the
// uppermost widget that listens, until it is lifted.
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

bool IsOverWidget(Vec2 screenPoint); // one that takes taps, and not just looks around

// What notches and round corners cover, in pixels from each edge.
void SetNotches(Insets pixels);

// Points every reference field of the behaviour that is still none to the widget of the field's name below
// it. Such a field may stand for a "title" or a "pausePanel"; what isn't found is logged as an error.
void FindWidgets(Behaviour& owner);

// Texts are shown through this when it is set. Set it again when its language changes: then the whole
// screen changes at once. Arabic has digits of its own, in every text.
using Translator = std::string (*)(const std::string& text);
void SetTranslator(Translator translator, bool hasEasternDigits = false);
