/*
 * Registers the three record types that make up the market's saved data.
 */
#include "game/farm/market/CustomerSaveableData.h"

#include "engine/core/Register.h"

REGISTER(CustomerItemData)
REGISTER(FarmCounterSaveData)
REGISTER(CustomerSaveableData)
