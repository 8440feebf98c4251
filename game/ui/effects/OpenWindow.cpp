#include "game/ui/effects/OpenWindow.h"

#include "engine/core/Register.h"

REGISTER(OpenWindow)
