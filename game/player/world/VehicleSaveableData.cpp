/*
 * Registers the saved records of bought vehicles and trolley places.
 */
#include "game/player/world/VehicleSaveableData.h"

#include "engine/core/Register.h"

REGISTER(VehicleSaveableData)
REGISTER(CartPlace)
REGISTER(VehiclesSaveableData)
