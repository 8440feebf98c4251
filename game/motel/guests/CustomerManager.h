#pragma once
#include "game/FutureManager.h"

// Still to come: lets guests come to the motel in their cars.
class CustomerManager : public FutureManager<CustomerManager> {
public:
	void RestoreGuests() {} // who stayed in a room when the game ended
};
