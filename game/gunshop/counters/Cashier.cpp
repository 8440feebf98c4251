#include "game/gunshop/counters/Cashier.h"

#include "engine/core/Register.h"

REGISTER(Cashier)
