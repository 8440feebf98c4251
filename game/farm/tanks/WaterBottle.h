#pragma once
#include "game/farm/tanks/TankBottle.h"

// Water for one water tank.
class WaterBottle : public TankBottle {
protected:
	ItemKey TankBefore() const override;
	void PlayParticles() override;
	void StopParticles() override;
};
