#include "game/farm/tanks/FeedBottle.h"

#include "engine/core/Register.h"
#include "engine/render/Animator.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/tanks/AnimalTank.h"
#include "game/logistics/catalogue/GoodsItemData.h"
#include "game/player/interaction/PlayerInteraction.h"
#include "game/shell/app/GameManager.h"
#include "game/ui/UIController.h"

#include <algorithm>

REGISTER(FeedBottle)

ItemKey FeedBottle::TankBefore() const { return {CategoryName::Furniture, 0, 0}; }

void FeedBottle::PlayParticles() { PlayerInteraction::instance->PlayFeedParticle(particlePos); }
void FeedBottle::StopParticles() { PlayerInteraction::instance->StopFeedParticle(); }

bool FeedBottle::CanFeedThisPen(Ref<AnimalTank> tank) {
	const Ref<UIController> screen = UIController::instance;
	const Ref<AnimalPen> pen = tank->owningPen;
	const Ref<FoodItemData> feed = GameManager::instance->GetItem(mainCat, SubCatId, itemId).As<FoodItemData>();
	if (!pen)
		screen->DisplayInstructions("Feed tank is not placed in a pen!");
	else if (!feed)
		screen->DisplayInstructions("Invalid feed data!");
	else if (std::ranges::any_of(feed->supportedAnimals, [&](AnimalType type) { return pen->IsAnimalRelevantToPen(type); }))
		return true;
	else
		screen->DisplayInstructions(Format("This feed is for {0}, but this pen is for {1}!", GetAnimalNamesString(feed->supportedAnimals), GetAnimalNamesString(pen->GetAnimalList())));
	return false;
}

std::string FeedBottle::GetAnimalNamesString(const std::vector<AnimalType>& animals) {
	std::string names;
	for (const AnimalType animal : animals)
		names += (names.empty() ? "" : ", ") + ToText(animal);
	return names.empty() ? "Unknown" : names;
}
