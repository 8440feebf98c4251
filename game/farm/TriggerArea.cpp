/*
 * Registers the TriggerArea type through the engine's REGISTER macro, nothing more.
 */
#include "game/farm/TriggerArea.h"

#include "engine/core/Register.h"

REGISTER(TriggerArea)
