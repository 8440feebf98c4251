#pragma once
#include "game/catalogue/ItemTypes.h"
#include "game/farm/tanks/TankBottle.h"

class AnimalPen;

// A bottle of feed, which fills a feed tank if the animals of its pen eat this feed.
class FeedBottle : public TankBottle {
public:
	bool CanFillThis(Ref<AnimalTank> tank) override { return CanFeedThisPen(tank); }
	bool CanFeedThisPen(Ref<AnimalTank> tank);

	static bool IsFeedFor(Ref<AnimalPen> pen, const std::vector<AnimalType>& supportedAnimals); // if not, tells the player why
	static std::string GetAnimalNamesString(const std::vector<AnimalType>& animals);

protected:
	ItemKey TankBefore() const override;
	void PlayParticles() override;
	void StopParticles() override;
};
