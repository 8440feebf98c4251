#pragma once
#include "engine/core/Colour.h"

#include <string>
#include <vector>

// A finger on the screen, or the pressed mouse, which is finger 0. Positions are in pixels from the upper left
// corner. Most classes listen to a widget instead (engine/ui). A touch never begins and ends in the same frame:
// a quick tap ends one frame later.
struct Touch {
	int finger = 0;
	Vec2 position, start, movement; // movement: since the last frame
	bool hasBegun = false, hasEnded = false; // in this frame
	bool isLost = false; // it ended because the window lost the focus, and taps nothing
};
const std::vector<Touch>& Touches();

Vec2 ScreenSize();

// The actions of keys and gamepad buttons. They do the same as buttons on a phone's screen.
enum class Key { None = -1, Forward, Back, Left, Right, Interact, Throw, Open, Sell, TurnLeft, TurnRight, Place, Tools, Store, Pause, Jump,
	Erase, Point, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Developer };
bool IsHeld(Key key);
bool WasPressed(Key key); // in this frame
bool WasReleased(Key key);
Vec2 MoveKeys();  // keys or left stick, y forward, length up to 1
struct Wheel {
	Vec2 mouse;
	float notches = 0; // turned since the last frame; positive: away from the player
};
Wheel TurnedWheel();
Vec2 LookInput(); // captured mouse or right stick, in pixels of a swipe, since the last frame

// While it is captured, the mouse looks around and presses in the screen's middle.
void CaptureMouse(bool capture);
bool IsMouseCaptured();

// While the player writes, letter keys only write.
void StartWriting(); // also shows the keyboard of a phone
void EndWriting();
bool IsWriting();
const std::string& WrittenText(); // in this frame; '\b' deletes a letter, '\n' ends the text

// Simulate the player's input, for tests and scenarios.
void PressFinger(int finger, Vec2 position);
void MoveFinger(int finger, Vec2 position);
void LiftFinger(int finger);
void HoldKey(Key key, bool held);
void WriteText(const std::string& text);
