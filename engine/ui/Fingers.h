#pragma once
#include "engine/core/SceneObject.h"

// Releases the captured mouse, so that the player can press this button with the pointer although nothing covers the view. The player may
// capture the mouse again meanwhile. With none, or when the button is gone, the mouse is captured as before.
void AskForMouse(Ref<SceneObject> button);
