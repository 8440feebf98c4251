/*
 * Decides whether a feed suits the animals of a pen, both for a bottle about to be poured and,
 * through the static IsFeedFor, for a feed tank about to move. CanFeedThisPen looks up the
 * bottle's item and hands its animal list to IsFeedFor. Whichever check refuses also tells the
 * player why.
 */
#include "game/farm/tanks/FeedBottle.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/catalogue/GoodsItemData.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/tanks/AnimalTank.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/Hud.h"

#include <algorithm>

REGISTER(FeedBottle)

ItemKey FeedBottle::TankBefore() const { return {CategoryName::Furniture, 0, 0}; }

void FeedBottle::PlayParticles() { PlayerInteraction::instance->PlayFeedParticle(particlePos); }
void FeedBottle::StopParticles() { PlayerInteraction::instance->StopFeedParticle(); }

bool FeedBottle::CanFeedThisPen(Ref<AnimalTank> tank) {
	const Ref<FoodItemData> feed = GameManager::instance->GetItem(mainCat, SubCatId, itemId).As<FoodItemData>();
	if (tank->owningPen && feed)
		return IsFeedFor(tank->owningPen, feed->supportedAnimals);
	// Invalid feed data outweighs a missing pen: if both apply, the player reads only about the
	// data.
	Say(feed ? "Feed tank is not placed in a pen!" : "Invalid feed data!");
	return false;
}

bool FeedBottle::IsFeedFor(Ref<AnimalPen> pen, const std::vector<AnimalType>& supportedAnimals) {
	// One common animal is enough. An empty list matches no pen, and the message then calls its
	// animals "Unknown".
	if (std::ranges::any_of(supportedAnimals, [&](AnimalType type) { return pen->IsAnimalRelevantToPen(type); }))
		return true;
	Say(Format("This feed is for {0}, but this pen is for {1}!", GetAnimalNamesString(supportedAnimals), GetAnimalNamesString(pen->GetAnimalList())));
	return false;
}

std::string FeedBottle::GetAnimalNamesString(const std::vector<AnimalType>& animals) {
	std::string names;
	for (const AnimalType animal : animals)
		names += (names.empty() ? "" : ", ") + ToText(animal);
	return names.empty() ? "Unknown" : names;
}
