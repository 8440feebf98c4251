#pragma once
#include "game/business/counter/Desk.h"

// The counter at which the player takes the guests' orders.
class CafeCashCounter : public Desk {
protected:
	void OnPlayerEntered() override;
	void OnPlayerLeaving() override;
};
