#pragma once
#include "game/player/items/TriggerArea.h"

// The space before a counter. It only knows whether the player stands there. It is on no map.
class CounterTrigger : public TriggerArea {};
