#pragma once
#include "game/FutureManager.h"

enum class BoosterType { XP, Speed };

// Still to come: boosts of speed and XP for a while.
class GameBoostersManager : public FutureManager<GameBoostersManager> {
public:
	bool XpBoosterActivated = false, isSpeedBoostActive = false;
	float speedBoostSpeed = 0;
};
