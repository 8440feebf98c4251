#pragma once
#include "engine/core/Action.h"
#include "engine/core/SceneObject.h"

inline Event<> onButtonDown; // raised when a finger, the mouse or a key begins to press any button, before the button's own `down` commands

// Releases the captured mouse, since the player needs the pointer for this button although no window is open. The mouse is captured again
// after a call with none, or when the button is destroyed. Repeated calls for the same button do nothing.
void AskForMouse(Ref<SceneObject> button);

bool IsDoubleTap(); // returns whether the player is just touching the screen for the second time in a double tap
bool IsJoystickTouched(); // returns whether the newest touch began on the joystick itself; one beside it also moves the player
