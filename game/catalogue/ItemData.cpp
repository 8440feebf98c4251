/*
 * Registers ItemData with the engine; its code is all in the header.
 */
#include "game/catalogue/ItemData.h"

#include "engine/core/Register.h"

REGISTER(ItemData)
