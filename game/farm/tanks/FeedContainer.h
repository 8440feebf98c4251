#pragma once
#include "game/catalogue/ItemTypes.h"
#include "game/farm/pens/PenPlacementSlot.h"
#include "game/farm/tanks/AnimalTank.h"

class Model;

using FeedContainerPoint = TankPoint;

// The feed tank of a pen. With feed in it, it can only move to pens whose animals eat the same.
class FeedContainer : public AnimalTank {
public:
	Ref<Model> FIELD(meshRenderer); // the visible feed

	Shared<FeedContainerPoint> RequestFeedingPoint(Ref<AnimalAI> animal) { return RequestPoint(animal); }
	bool OnConsumeFeed(int amount) { return Consume(amount); }
	bool CanAddFeed() const { return !IsFull(); }
	bool CanFillFeed() const { return CanFill(); }
	void OnRefillFeed() { OnFilled(); }
	std::vector<AnimalType> GetCurrentFeedAnimalTypes() const;
	Ref<AnimalPen> GetOwningPen() const { return owningPen; }

	FarmContainerType GetContainerType() const override { return FarmContainerType::FeedContainer; }
	PenSlotType GetSlotType() const override { return PenSlotType::Feed; }

protected:
	const char* Kind() const override { return "Feed"; }
	int RefillLevel() const override { return 0; }
	Ref<TankBottle> FindBottle(Ref<SceneObject> object) const override;
	void ShowContent() override;
	bool MayMoveTo(Ref<AnimalPen> pen) override;
};
