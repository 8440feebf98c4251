/*
 * Registers TriggerArea, which holds only data and needs no methods.
 */
#include "game/business/TriggerArea.h"

#include "engine/core/Register.h"

REGISTER(TriggerArea)
