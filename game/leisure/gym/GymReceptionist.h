#pragma once
#include "game/staff/DeskWorker.h"

// Lets people into the gym whenever a machine is free, and sends them away when there is none at all.
class GymReceptionist : public DeskWorker {
protected:
	bool IsSomebodyThere() override;
	bool ServeNext() override;
};
