/*
 * Registers the records for the supermarket's products, racks and saved state.
 */
#include "game/motel/store/SuperStoreSavableData.h"

#include "engine/core/Register.h"

REGISTER(SuperStoreItems)
REGISTER(StoreRacksData)
REGISTER(SuperStoreSavableData)
