#pragma once
#include "game/business/counter/Desk.h"

// Where the player takes the guests' orders.
class CafeCashCounter : public Desk {
protected:
	void OnPlayerThere() override;
	void OnPlayerLeaves() override;
};
