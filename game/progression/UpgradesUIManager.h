#pragma once
#include "game/FutureManager.h"

// Still to come: the computer's page of upgrades.
class UpgradesUIManager : public FutureManager<UpgradesUIManager> {
public:
	void InitializeUpgradePanels() {}
	void OnUpgradeCatBtnPressed(int) {}
	void UpdateLockStatus() {}
};
