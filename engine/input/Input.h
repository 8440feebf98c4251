#pragma once
#include "engine/core/Colour.h"

#include <string>
#include <vector>

// What the player's fingers do, in pixels, 0,0 the upper left. The mouse is finger 0. For widgets and
// the rare class that needs raw touches: most listen to a widget instead (engine/ui).
// A quick tap's end comes in the frame after its beginning, never in the same one.
struct Touch {
	int finger = 0;
	Vec2 position, start, movement; // movement: since the last frame
	bool hasBegun = false, hasEnded = false; // in this frame
};
const std::vector<Touch>& Touches();

Vec2 ScreenSize();

// Named things that keys and gamepad buttons do, so that a desktop plays like a phone.
enum class Key { None = -1, Forward, Back, Left, Right, Interact, Throw, Open, Sell, TurnLeft, TurnRight, Place, Tools, Store, Pause, Jump,
	Erase, Point, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Developer };
bool IsHeld(Key key);
bool WasPressed(Key key); // in this frame
bool WasReleased(Key key);
Vec2 MoveKeys();  // keys or left stick, y forward, length up to 1
struct Wheel {
	Vec2 mouse;
	float notches = 0; // since the last frame, away from the player
};
Wheel TurnedWheel();
Vec2 LookInput(); // captured mouse or right stick, in pixels of a swipe, since the last frame

// While it is captured, the mouse looks around and presses in the screen's middle.
void CaptureMouse(bool capture);
bool IsMouseCaptured();

// While the player writes, letters are text and no longer keys that walk.
void StartWriting(); // also shows the keyboard of a phone
void EndWriting();
bool IsWriting();
const std::string& WrittenText(); // in this frame; '\b' takes a letter back, '\n' is the end

// Tests, replays and the scenario driver touch the screen with these; they come in like the player's own.
void PressFinger(int finger, Vec2 position);
void MoveFinger(int finger, Vec2 position);
void LiftFinger(int finger);
void HoldKey(Key key, bool held);
void WriteText(const std::string& text);
