#pragma once
#include "engine/input/Input.h"

// What only somebody at a desk has: a mouse and a keyboard.

bool UsesKeys();             // he used them last, and no finger on a screen
std::string NameOf(Key key); // as it stands on his keyboard; empty while it only writes

// For the main loop: the captured mouse works in other windows while this one has no focus.
void FocusInput(bool hasFocus);

// In the written text: the arrows that move the caret.
constexpr char caretLeft = '\x11', caretRight = '\x12';
