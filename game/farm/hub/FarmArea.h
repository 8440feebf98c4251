#pragma once
#include "game/player/items/TriggerArea.h"

class Egg;
class EggCrate;

// A pen, the barn or the market: its manager hears of the player. In a pen, the eggs on the ground come into the crate that he
// carries around, one after another.
class FarmArea : public TriggerArea {
public:
	bool isCollectingEggs = false;

	void OnTriggerStay(Ref<Collider> other) override;

protected:
	void UpdateAround(bool isInside) override;

private:
	Routine CollectEggWithDelay(Ref<EggCrate> crate, Ref<Egg> egg);
};
