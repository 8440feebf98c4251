/*
 * Registers the record that holds the gas station's saved state.
 */
#include "game/roadside/gas/GasStationData.h"

#include "engine/core/Register.h"
#include "game/business/Business.h"

REGISTER(GasStationData)
