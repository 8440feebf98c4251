/*
 * Registers the two record types that make up the staff's save data.
 */
#include "game/staff/EmployeeSavableData.h"

#include "engine/core/Register.h"

REGISTER(EmployeeSavableData)
REGISTER(EmplayeesSaveData)
