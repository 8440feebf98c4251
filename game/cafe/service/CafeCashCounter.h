#pragma once
#include "game/business/Desk.h"

// Where the player takes the guests' orders.
class CafeCashCounter : public Desk {
protected:
	void OnPlayerThere() override;
	void OnPlayerLeaves() override;
};
