/*
 * Registers the barrier, whose handlers in the header do nothing.
 */
#include "game/business/grounds/LockingSystem.h"

#include "engine/core/Register.h"

REGISTER(LockingSystem)
