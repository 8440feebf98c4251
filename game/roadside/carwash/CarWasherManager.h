#pragma once
#include "game/FutureManager.h"

// Still to come: the car wash.
class CarWasherManager : public FutureManager<CarWasherManager> {
public:
	Routine InitializeCarWasherData() { co_return; }
	void ShowCarDust() {}
	void OnRotateWaterNozle() {}
};
