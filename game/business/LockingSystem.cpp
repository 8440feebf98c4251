/*
 * Enters LockingSystem in the engine's register and does nothing else.
 */
#include "game/business/LockingSystem.h"

#include "engine/core/Register.h"

REGISTER(LockingSystem)
