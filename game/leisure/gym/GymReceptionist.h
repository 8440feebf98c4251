#pragma once
#include "game/staff/DeskWorker.h"

// Lets guests into the gym as soon as a machine is free, and sends them away when the gym has no machine.
class GymReceptionist : public DeskWorker {
protected:
	bool HasCustomerToServe() override;
	bool ServeNext() override;
};
