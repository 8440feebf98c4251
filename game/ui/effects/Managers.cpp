/*
 * Registers a component that has no behaviour of its own.
 */
#include "game/ui/effects/Managers.h"

#include "engine/core/Register.h"

REGISTER(Managers)
