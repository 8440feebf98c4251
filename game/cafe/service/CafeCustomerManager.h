#pragma once
#include "game/FutureManager.h"

// Still to come: the cafe's guests, from the door to their tables.
class CafeCustomerManager : public FutureManager<CafeCustomerManager> {
public:
	void OnAcceptCustomerInQueue(bool) {}
	void OnRejectCustomerInQueue() {}
};
