/*
 * Ties the serving steps of a desk worker to the till at its workplace.
 */
#include "game/staff/TillCashier.h"

#include "engine/core/Register.h"
#include "game/business/counter/Till.h"

REGISTER(TillCashier)

Ref<Till> TillCashier::OwnTill() const { return deptWorkPlaceRefs->place->Find<Till>(); }
bool TillCashier::HasCustomerToServe() { return bool(OwnTill()->customer); }
// Reads the customer only after the step, because the step itself may change who is there.
bool TillCashier::ServeNext() { return OwnTill()->OnCashierInteract() && OwnTill()->customer; }
