#pragma once
#include "engine/input/Input.h"

// Input that phones don't have: a mouse and a keyboard.

bool UsesKeys();             // the player last used a keyboard or a mouse, not a touch screen
std::string NameOf(Key key); // as printed on the keyboard; "" while the player writes and the key only types

// For the main loop. While the window has no focus, a captured mouse can be used in other windows.
void FocusInput(bool hasFocus);

// Stand for the left and right arrow keys in WrittenText(). They move the caret in the text field.
constexpr char caretLeft = '\x11', caretRight = '\x12';
