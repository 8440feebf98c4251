#pragma once
#include "game/business/counter/Desk.h"

// The desk of the gym, where the player lets guests in.
class GymReceptionComputer : public Desk {
public:
	void OPERATION(LeaveCounterBtnClicked)() { PlayerLeavesCounter(); }

protected:
	void OnPlayerEntered() override;
	void OnPlayerLeaving() override;
};
