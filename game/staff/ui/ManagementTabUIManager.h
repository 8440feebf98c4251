#pragma once
#include "game/FutureManager.h"

// Still to come: the computer's pages for staff.
class ManagementTabUIManager : public FutureManager<ManagementTabUIManager> {
public:
	Routine InitializeManagementTabs() { co_return; }
	void OnPressManagementTab(int) {}
	void OnLeveUpgrade() {}
};
