#pragma once
#include "game/FutureManager.h"

// Still to come: the money drone, its boxes, and the hoverboards that wait in the world.
class MonetizationManager : public FutureManager<MonetizationManager> {
public:
	int totalHoverBoardsAdsWatched = 0;
	float reSpawnTimerVehicle = 0, reSpawnTimerVehicleInitial = 0;
	bool startResponeVehicleTimer = false;
	void DisableAllHoverBoardsVehicle() {}
	void DisplayHoverBoardInstruction() {}
};
