#pragma once
#include "game/farm/tanks/TankBottle.h"

// A bottle of water, which fills a water tank.
class WaterBottle : public TankBottle {
protected:
	ItemKey TankBefore() const override;
	void PlayParticles() override;
	void StopParticles() override;
};
