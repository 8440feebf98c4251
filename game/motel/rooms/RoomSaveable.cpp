/*
 * Registers the saved room record, whose fields and defaults the header declares.
 */
#include "game/motel/rooms/RoomSaveable.h"

#include "engine/core/Register.h"

REGISTER(RoomSaveable)
