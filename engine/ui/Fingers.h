#pragma once
#include "engine/core/SceneObject.h"

// Gives a captured mouse its pointer, so that the player can press this button beside the free view; he may capture the mouse again
// meanwhile. With none, or when the button is gone, the mouse is captured as before.
void AskForMouse(Ref<SceneObject> button);
