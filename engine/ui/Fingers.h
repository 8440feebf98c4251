#pragma once
#include "engine/core/SceneObject.h"

// Releases the captured mouse, since the player needs the pointer for this button although no window is open. The mouse is captured again
// after a call with none, or when the button is destroyed. Repeated calls for the same button do nothing.
void AskForMouse(Ref<SceneObject> button);
