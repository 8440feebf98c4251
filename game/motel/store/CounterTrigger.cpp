/*
 * Registers the trigger type, which adds no behaviour of its own to TriggerArea.
 */
#include "game/motel/store/CounterTrigger.h"

#include "engine/core/Register.h"

REGISTER(CounterTrigger)
