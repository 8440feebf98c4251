/*
 * Lets other rooms call upgrades and objectives without any effect: the calls have empty bodies,
 * and the question about an active objective is answered with false.
 */
#pragma once
#include "game/FutureManager.h"

// Upgrades, objectives and notifications, as other rooms call them.

class UpgradesUIManager : public FutureManager<UpgradesUIManager> {
public:
	void OnUpgradeCatBtnPressed(int) {}
	void UpdateLockStatus() {}
};
class GameObjectiveManager : public FutureManager<GameObjectiveManager> {
public:
	void OnPerformTask(const std::string&) {}
	bool IsObjectiveActive() const { return false; }
};
class GameObjectiveUIManager : public FutureManager<GameObjectiveUIManager> {
public:
	void DisplayObjective(bool) {}
};
