#pragma once
#include "game/staff/DeskWorker.h"

// Gives each guest the first ready room, and sends him away when there is none.
class Receptionist : public DeskWorker {
public:
	void RegisterWithWorkManager() override;
	void UnRegisterWithWorkManager() override;

protected:
	bool HasCustomerToServe() override;
	bool ServeNext() override;

private:
	void UpdateNotice();
};
