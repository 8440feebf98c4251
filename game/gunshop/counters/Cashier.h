#pragma once
#include "game/staff/TillCashier.h"

// Serves a counter of the gun shop.
class Cashier : public TillCashier {};
