/*
 * Registers the profile's record type; its fields and defaults stand in the header.
 */
#include "game/shell/PlayerData.h"

#include "engine/core/Register.h"

REGISTER(PlayerData)
