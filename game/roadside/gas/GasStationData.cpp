#include "game/roadside/gas/GasStationData.h"

#include "engine/core/Register.h"

REGISTER(GasStationData)
