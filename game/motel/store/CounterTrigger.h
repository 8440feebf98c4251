#pragma once
#include "game/player/items/TriggerArea.h"

// The room before a counter. It only knows whether the player stands there.
class CounterTrigger : public TriggerArea {};
