#pragma once
#include "game/player/items/TriggerArea.h"

class Egg;
class EggCrate;

// The area of a pen, the barn or the market. It tells their managers when the player enters or leaves. In a pen, eggs on the ground
// fly into the crate that the player carries, one after another.
class FarmArea : public TriggerArea {
public:
	bool isCollectingEggs = false;

	void OnTriggerStay(Ref<Collider> other) override;

protected:
	void UpdateAround(bool isInside) override;

private:
	Routine CollectEggWithDelay(Ref<EggCrate> crate, Ref<Egg> egg);
};
