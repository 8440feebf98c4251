#include "game/gunshop/repair/GunRepairOrder.h"

#include "engine/core/Register.h"

REGISTER(GunPartSaveableData)
REGISTER(OrderSaveableData)
REGISTER(CustomerRepairOrder)
