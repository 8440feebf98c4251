#pragma once
#include "game/farm/pens/PenPlacementSlot.h"
#include "game/farm/tanks/AnimalTank.h"

using FeedContainerPoint = TankPoint;

// The feed tank of a pen.
class FeedContainer : public AnimalTank {
public:
	Shared<FeedContainerPoint> RequestFeedingPoint(Ref<AnimalAI> animal) { return RequestPoint(animal); }
	bool OnConsumeFeed(int amount) { return Consume(amount); }
	FarmContainerType GetContainerType() const override { return FarmContainerType::FeedContainer; }
	PenSlotType GetSlotType() const override { return PenSlotType::Feed; }
};
