#pragma once
#include "game/staff/DeskWorker.h"

// Takes the guests' orders while the player is away.
class CafeCashier : public DeskWorker {
protected:
	bool HasCustomerToServe() override;
	bool ServeNext() override;
};
