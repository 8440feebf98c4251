#include "engine/input/Desk.h"

#include "engine/Rooms.h"
#include "engine/core/World.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <deque>

namespace {

constexpr int keyCount = int(Key::Developer) + 1;
constexpr int mouse = -1; // the mouse's id among the system's finger ids
constexpr float deadZone = 0.18f; // a stick this close to its middle counts as untouched; 1: pushed all the way
constexpr float mouseScreen = 720; // pixels; the mouse looks around as on a screen of this height, whatever the window's size
constexpr float stickSwipe = 1.3f; // screen heights a second with the stick pushed all the way

// Names the sources that can hold a key down. The key is released when no source holds it any more.
enum Holder { Keyboard = 1, Gamepad = 2, Injected = 4 };

struct KeyPlace {
	Key key;
	SDL_Scancode code;
};
constexpr KeyPlace keyboard[] = {
	{Key::Forward, SDL_SCANCODE_W}, {Key::Forward, SDL_SCANCODE_UP},
	{Key::Back, SDL_SCANCODE_S}, {Key::Back, SDL_SCANCODE_DOWN},
	{Key::Left, SDL_SCANCODE_A}, {Key::Left, SDL_SCANCODE_LEFT},
	{Key::Right, SDL_SCANCODE_D}, {Key::Right, SDL_SCANCODE_RIGHT},
	{Key::Interact, SDL_SCANCODE_E}, {Key::Interact, SDL_SCANCODE_RETURN},
	{Key::Throw, SDL_SCANCODE_G}, {Key::Open, SDL_SCANCODE_F}, {Key::Sell, SDL_SCANCODE_X},
	{Key::TurnLeft, SDL_SCANCODE_Q}, {Key::TurnRight, SDL_SCANCODE_R}, {Key::Place, SDL_SCANCODE_C},
	{Key::Tools, SDL_SCANCODE_T}, {Key::Store, SDL_SCANCODE_B},
	{Key::Pause, SDL_SCANCODE_ESCAPE}, {Key::Pause, SDL_SCANCODE_P}, {Key::Jump, SDL_SCANCODE_SPACE}, {Key::Developer, SDL_SCANCODE_F1},
	{Key::Interact, SDL_SCANCODE_KP_ENTER}, {Key::Erase, SDL_SCANCODE_BACKSPACE},
	{Key::Point, SDL_SCANCODE_PERIOD}, {Key::Point, SDL_SCANCODE_COMMA}, {Key::Point, SDL_SCANCODE_KP_PERIOD},
	{Key::Digit0, SDL_SCANCODE_0}, {Key::Digit1, SDL_SCANCODE_1}, {Key::Digit2, SDL_SCANCODE_2}, {Key::Digit3, SDL_SCANCODE_3},
	{Key::Digit4, SDL_SCANCODE_4}, {Key::Digit5, SDL_SCANCODE_5}, {Key::Digit6, SDL_SCANCODE_6}, {Key::Digit7, SDL_SCANCODE_7},
	{Key::Digit8, SDL_SCANCODE_8}, {Key::Digit9, SDL_SCANCODE_9},
	{Key::Digit0, SDL_SCANCODE_KP_0}, {Key::Digit1, SDL_SCANCODE_KP_1}, {Key::Digit2, SDL_SCANCODE_KP_2}, {Key::Digit3, SDL_SCANCODE_KP_3},
	{Key::Digit4, SDL_SCANCODE_KP_4}, {Key::Digit5, SDL_SCANCODE_KP_5}, {Key::Digit6, SDL_SCANCODE_KP_6}, {Key::Digit7, SDL_SCANCODE_KP_7},
	{Key::Digit8, SDL_SCANCODE_KP_8}, {Key::Digit9, SDL_SCANCODE_KP_9},
};

struct PadPlace {
	Key key;
	SDL_GameControllerButton button;
};
constexpr PadPlace gamepad[] = {
	{Key::Interact, SDL_CONTROLLER_BUTTON_A}, {Key::Throw, SDL_CONTROLLER_BUTTON_B},
	{Key::Open, SDL_CONTROLLER_BUTTON_X}, {Key::Sell, SDL_CONTROLLER_BUTTON_Y},
	{Key::TurnLeft, SDL_CONTROLLER_BUTTON_LEFTSHOULDER}, {Key::TurnRight, SDL_CONTROLLER_BUTTON_RIGHTSHOULDER},
	{Key::Place, SDL_CONTROLLER_BUTTON_RIGHTSTICK}, {Key::Jump, SDL_CONTROLLER_BUTTON_LEFTSTICK},
	{Key::Tools, SDL_CONTROLLER_BUTTON_DPAD_UP}, {Key::Store, SDL_CONTROLLER_BUTTON_DPAD_DOWN},
	{Key::Pause, SDL_CONTROLLER_BUTTON_START}, {Key::Erase, SDL_CONTROLLER_BUTTON_DPAD_LEFT},
};

struct FingerEvent {
	enum Kind { Press, Move, Lift, Lose } kind;
	int finger;
	Vec2 position;
	bool Ends() const { return kind == Lift || kind == Lose; }
};

struct KeyState {
	int holders = 0;
	bool isPressed = false, isReleased = false; // in this frame
};

struct KeyEvent {
	Key key;
	bool isPress;
};

struct State {
	Vec2 screen;
	std::vector<Touch> touches;
	std::vector<FingerEvent> events; // for the coming frame
	std::vector<SDL_FingerID> fingers; // the system's id for each of our finger numbers; freeFinger: none
	bool isMouseDown = false, isCaptured = false, isWriting = false;
	bool writesHeldKey = false; // a key is held since before the player began to write, so the letters it repeats are ignored
	bool usesKeys = false;
	bool hasFocus = true;
	bool isAway = false; // the window has no focus, or got it back just now: mouse movements aren't meant for the game
	Vec2 swipe, nextSwipe;
	Wheel wheel, nextWheel;
	std::string text, nextText;
	KeyState keys[keyCount];
	std::deque<KeyEvent> keyEvents; // for the coming frames
	Vec2 sticks[2];
};
constexpr SDL_FingerID freeFinger = -2;

State state;

// Applies an event to its touch, or puts it off to `later`: a touch that begins or ends in this frame does nothing else in it. So its widget
// is the one on which it began, and a quick tap isn't lost. Only one touch ends in a frame, since its tap may open a window above the others.
void ApplyEvent(const FingerEvent& event, std::vector<FingerEvent>& later) {
	const auto touch = std::find_if(state.touches.begin(), state.touches.end(), [&](const Touch& touch) { return touch.finger == event.finger; });
	const bool isKnown = touch != state.touches.end();
	const bool mustWait = std::any_of(later.begin(), later.end(), [&](const FingerEvent& other) { return other.finger == event.finger; })
		|| (event.Ends() && std::ranges::any_of(state.touches, &Touch::hasEnded));
	if (mustWait || (isKnown && (touch->hasBegun || touch->hasEnded))) {
		later.push_back(event);
	} else if (!isKnown) {
		if (event.kind == FingerEvent::Press)
			state.touches.push_back({event.finger, event.position, event.position, {}, true, false});
	} else {
		touch->movement = touch->movement + event.position - touch->position;
		touch->position = event.position;
		touch->hasEnded = event.Ends();
		touch->isLost = event.kind == FingerEvent::Lose;
	}
}

// Reads the key events of this frame: at most one press, and none of a key that was released in the same frame.
// The others wait for the next frame, so that quick typing keeps its order.
void ReadKeys() {
	for (KeyState& key : state.keys)
		key.isPressed = key.isReleased = false;
	for (bool hasPress = false; !state.keyEvents.empty(); state.keyEvents.pop_front()) {
		const KeyEvent event = state.keyEvents.front();
		KeyState& key = state.keys[int(event.key)];
		if (event.isPress && (hasPress || key.isReleased))
			return;
		(event.isPress ? key.isPressed : key.isReleased) = true;
		hasPress |= event.isPress;
	}
}

void BeginFrame() {
	state.isAway = !state.hasFocus;
	std::erase_if(state.touches, [](const Touch& touch) { return touch.hasEnded; });
	for (Touch& touch : state.touches) {
		touch.hasBegun = false;
		touch.movement = {};
	}
	std::vector<FingerEvent> later;
	for (const FingerEvent& event : state.events)
		ApplyEvent(event, later);
	state.events = later;

	ReadKeys();
	state.swipe = std::exchange(state.nextSwipe, {});
	state.wheel = std::exchange(state.nextWheel, {});
	state.text = std::exchange(state.nextText, {});
}

void Hold(Key name, Holder holder, bool isHeld) {
	KeyState& key = state.keys[int(name)];
	const int before = key.holders;
	key.holders = isHeld ? before | holder : before & ~holder;
	if (!before != !key.holders)
		state.keyEvents.push_back({name, isHeld});
}

// Returns the game's number for a finger. A new one gets the lowest free number, so that a single finger, or the mouse, is 0.
int NumberOf(SDL_FingerID id) {
	const auto known = std::find(state.fingers.begin(), state.fingers.end(), id);
	if (known != state.fingers.end())
		return int(known - state.fingers.begin());
	const auto free = std::find(state.fingers.begin(), state.fingers.end(), freeFinger);
	if (free != state.fingers.end()) {
		*free = id;
		return int(free - state.fingers.begin());
	}
	state.fingers.push_back(id);
	return int(state.fingers.size()) - 1;
}

void OnFinger(FingerEvent::Kind kind, SDL_FingerID id, Vec2 position) {
	const FingerEvent event{kind, NumberOf(id), position};
	state.events.push_back(event);
	if (event.Ends())
		state.fingers[std::size_t(event.finger)] = freeFinger;
}

// Turns a position in the window's own units, which may be larger than pixels, into pixels.
Vec2 InPixels(Uint32 windowId, int x, int y) {
	int width = 0, height = 0;
	if (SDL_Window* window = SDL_GetWindowFromID(windowId))
		SDL_GetWindowSize(window, &width, &height);
	return {float(x) * (width ? state.screen.x / float(width) : 1), float(y) * (height ? state.screen.y / float(height) : 1)};
}

// Returns where the finger will be after the waiting events.
Vec2 PlaceOf(int finger) {
	Vec2 place;
	for (const Touch& touch : state.touches)
		if (touch.finger == finger)
			place = touch.position;
	for (const FingerEvent& event : state.events)
		if (event.finger == finger)
			place = event.position;
	return place;
}

void PressMouse(bool isDown, Vec2 position) {
	if (isDown != state.isMouseDown)
		OnFinger(isDown ? FingerEvent::Press : FingerEvent::Lift, mouse, state.isCaptured ? state.screen * 0.5f : position);
	state.isMouseDown = isDown;
}

// Returns whether a key does more than write. While the player writes, only Escape and Enter do.
bool Works(SDL_Scancode code) {
	return !state.isWriting || code == SDL_SCANCODE_ESCAPE || code == SDL_SCANCODE_RETURN || code == SDL_SCANCODE_KP_ENTER;
}

void OnKey(const SDL_KeyboardEvent& event) {
	const bool isDown = event.type == SDL_KEYDOWN;
	state.writesHeldKey &= event.repeat != 0;
	if (state.isWriting && isDown) {
		if (event.keysym.scancode == SDL_SCANCODE_BACKSPACE)
			state.nextText += '\b';
		else if (event.keysym.scancode == SDL_SCANCODE_RETURN || event.keysym.scancode == SDL_SCANCODE_KP_ENTER)
			state.nextText += '\n';
		else if (event.keysym.scancode == SDL_SCANCODE_LEFT)
			state.nextText += caretLeft;
		else if (event.keysym.scancode == SDL_SCANCODE_RIGHT)
			state.nextText += caretRight;
	}
	if (event.repeat || (isDown && !Works(event.keysym.scancode)))
		return;
	for (const KeyPlace& place : keyboard)
		if (place.code == event.keysym.scancode)
			Hold(place.key, Keyboard, isDown);
}

void OnStick(const SDL_ControllerAxisEvent& event) {
	Vec2& stick = state.sticks[event.axis >= SDL_CONTROLLER_AXIS_RIGHTX];
	const float value = std::max(-1.0f, float(event.value) / 32767);
	if (event.axis == SDL_CONTROLLER_AXIS_LEFTX || event.axis == SDL_CONTROLLER_AXIS_RIGHTX)
		stick.x = value;
	else if (event.axis == SDL_CONTROLLER_AXIS_LEFTY || event.axis == SDL_CONTROLLER_AXIS_RIGHTY)
		stick.y = value;
}

// Returns the position of a stick, or zero near its middle, where a stick never rests exactly.
Vec2 WithoutDeadZone(Vec2 stick) {
	const float length = stick.Length();
	return length <= deadZone ? Vec2{} : stick * (std::min(1.0f, (length - deadZone) / (1 - deadZone)) / length);
}

} // namespace

void StartInput(World& world, int width, int height) {
	state = {};
	ResizeInput(width, height);
	world.Join(World::Phase::Input, BeginFrame);
}

void ResizeInput(int width, int height) {
	state.screen = {float(width), float(height)};
}

void HandleInput(const SDL_Event& event) {
	switch (event.type) {
	case SDL_MOUSEBUTTONDOWN:
	case SDL_MOUSEBUTTONUP:
		if (event.button.which == SDL_TOUCH_MOUSEID)
			break;
		state.usesKeys = true;
		if (event.button.button == SDL_BUTTON_LEFT)
			PressMouse(event.type == SDL_MOUSEBUTTONDOWN, InPixels(event.button.windowID, event.button.x, event.button.y));
		else if (event.button.button == SDL_BUTTON_RIGHT && event.type == SDL_MOUSEBUTTONDOWN)
			CaptureMouse(!state.isCaptured);
		break;
	case SDL_MOUSEMOTION:
		if (event.motion.which == SDL_TOUCH_MOUSEID)
			break;
		state.usesKeys = true;
		if (state.isCaptured && !state.isAway)
			state.nextSwipe = state.nextSwipe + Vec2{float(event.motion.xrel), float(event.motion.yrel)} * (state.screen.y / mouseScreen);
		else if (state.isMouseDown)
			OnFinger(FingerEvent::Move, mouse, InPixels(event.motion.windowID, event.motion.x, event.motion.y));
		break;
	case SDL_MOUSEWHEEL:
		state.nextWheel = {InPixels(event.wheel.windowID, event.wheel.mouseX, event.wheel.mouseY), state.nextWheel.notches + event.wheel.preciseY};
		break;
	case SDL_FINGERDOWN:
	case SDL_FINGERMOTION:
	case SDL_FINGERUP:
		state.usesKeys = false;
		OnFinger(event.type == SDL_FINGERDOWN ? FingerEvent::Press : event.type == SDL_FINGERUP ? FingerEvent::Lift : FingerEvent::Move,
			event.tfinger.fingerId, Vec2{event.tfinger.x, event.tfinger.y} * state.screen);
		break;
	case SDL_KEYDOWN:
	case SDL_KEYUP:
		state.usesKeys = true;
		OnKey(event.key);
		break;
	case SDL_TEXTINPUT:
		if (state.isWriting && !state.writesHeldKey)
			state.nextText += event.text.text;
		break;
	case SDL_CONTROLLERDEVICEADDED:
		SDL_GameControllerOpen(event.cdevice.which);
		break;
	case SDL_CONTROLLERDEVICEREMOVED:
		for (int key = 0; key < keyCount; key++)
			Hold(Key(key), Gamepad, false);
		state.sticks[0] = state.sticks[1] = {};
		SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
		break;
	case SDL_CONTROLLERBUTTONDOWN:
	case SDL_CONTROLLERBUTTONUP:
		for (const PadPlace& place : gamepad)
			if (place.button == event.cbutton.button)
				Hold(place.key, Gamepad, event.type == SDL_CONTROLLERBUTTONDOWN);
		break;
	case SDL_CONTROLLERAXISMOTION:
		OnStick(event.caxis);
		break;
	}
}

void FocusInput(bool hasFocus) {
	state.hasFocus = hasFocus;
	state.isAway = true;
	state.nextSwipe = {};
	if (!hasFocus && std::exchange(state.isMouseDown, false)) // the window won't be told when the player releases the button
		OnFinger(FingerEvent::Lose, mouse, PlaceOf(NumberOf(mouse)));
	if (state.isCaptured && SDL_WasInit(SDL_INIT_VIDEO))
		SDL_SetRelativeMouseMode(hasFocus ? SDL_TRUE : SDL_FALSE);
}

const std::vector<Touch>& Touches() { return state.touches; }
Vec2 ScreenSize() { return state.screen; }

bool IsHeld(Key key) { return state.keys[int(key)].holders; }
bool WasPressed(Key key) { return state.keys[int(key)].isPressed; }
bool WasReleased(Key key) { return state.keys[int(key)].isReleased; }

Vec2 MoveKeys() {
	const Vec2 stick = WithoutDeadZone(state.sticks[0]);
	const Vec2 sum = {stick.x + float(IsHeld(Key::Right)) - float(IsHeld(Key::Left)), -stick.y + float(IsHeld(Key::Forward)) - float(IsHeld(Key::Back))};
	return sum * (1 / std::max(1.0f, sum.Length()));
}

Vec2 LookInput() {
	return state.swipe + WithoutDeadZone(state.sticks[1]) * (state.screen.y * stickSwipe * RealFrameTime());
}

Wheel TurnedWheel() { return state.wheel; }

void CaptureMouse(bool capture) {
	if (capture == state.isCaptured)
		return;
	PressMouse(false, state.screen * 0.5f);
	state.isCaptured = capture;
	if (!SDL_WasInit(SDL_INIT_VIDEO))
		return;
	SDL_SetRelativeMouseMode(capture ? SDL_TRUE : SDL_FALSE);
	if (SDL_Window* const window = capture ? nullptr : SDL_GetMouseFocus()) {
		int width, height;
		SDL_GetWindowSize(window, &width, &height);
		SDL_WarpMouseInWindow(window, width / 2, height / 2);
	}
}
bool IsMouseCaptured() { return state.isCaptured; }

bool UsesKeys() { return state.usesKeys; }

std::string NameOf(Key key) {
	const auto place = std::find_if(std::begin(keyboard), std::end(keyboard), [&](const KeyPlace& place) { return place.key == key && Works(place.code); });
	const std::string name = place == std::end(keyboard) ? "" : SDL_GetKeyName(SDL_GetKeyFromScancode(place->code));
	return name == "Escape" ? "Esc" : name;
}

void StartWriting() {
	state.isWriting = true;
	state.writesHeldKey = std::ranges::any_of(state.keys, [](const KeyState& key) { return key.holders & Keyboard; });
	for (int key = 0; key < keyCount; key++)
		Hold(Key(key), Keyboard, false);
	if (SDL_WasInit(SDL_INIT_VIDEO))
		SDL_StartTextInput();
}
void EndWriting() {
	state.isWriting = false;
	if (SDL_WasInit(SDL_INIT_VIDEO))
		SDL_StopTextInput();
}
bool IsWriting() { return state.isWriting; }
const std::string& WrittenText() { return state.text; }

void PressFinger(int finger, Vec2 position) { state.events.push_back({FingerEvent::Press, finger, position}); }
void MoveFinger(int finger, Vec2 position) { state.events.push_back({FingerEvent::Move, finger, position}); }

void LiftFinger(int finger) { state.events.push_back({FingerEvent::Lift, finger, PlaceOf(finger)}); }

void HoldKey(Key key, bool held) {
	state.usesKeys |= held;
	Hold(key, Injected, held);
}

void WriteText(const std::string& text) {
	if (state.isWriting)
		state.nextText += text;
}
