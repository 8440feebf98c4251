/*
 * Ties the general tank to feed. The saved slot holds three ids, which FeedOf turns into the
 * catalogue entry; that entry gives both the material to show and the animals that may eat from
 * the tank.
 */
#include "game/farm/tanks/FeedContainer.h"

#include "engine/core/Register.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/render/Model.h"
#include "game/catalogue/GoodsItemData.h"
#include "game/farm/hub/FarmRecords.h"
#include "game/farm/pens/AnimalPen.h"
#include "game/farm/tanks/FeedBottle.h"
#include "game/shell/app/GameManager.h"

REGISTER(FeedContainer)

Ref<TankBottle> FeedContainer::FindBottle(Ref<SceneObject> object) const { return object->Find<FeedBottle>(); }

static Ref<FoodItemData> FeedOf(const ContainerSlotSaveData& slot) {
	return GameManager::instance->GetItem(CategoryName(slot.filledMainCatId), slot.filledSubCatId, slot.filledItemId).As<FoodItemData>();
}

void FeedContainer::ShowContent() {
	if (const Ref<FoodItemData> feed = FeedOf(*slotData); feed && meshRenderer)
		meshRenderer->SetMaterial(0, Material::Named(feed->feedMat.name));
}

std::vector<AnimalType> FeedContainer::GetCurrentFeedAnimalTypes() const {
	// Ids left in the slot don't count as feed: without a pen or with a fill value of 0, the list
	// is empty.
	const Ref<FoodItemData> feed = owningPen && slotData && slotData->filledValue > 0 ? FeedOf(*slotData) : none;
	return feed ? feed->supportedAnimals : std::vector<AnimalType>();
}

// Returns whether the tank may move to the pen: it has to be empty, or the pen's animals have to eat its feed.
bool FeedContainer::MayMoveTo(Ref<AnimalPen> pen) {
	// IsEmpty has to come first, since IsFeedFor refuses an empty animal list.
	return IsEmpty() || FeedBottle::IsFeedFor(pen, GetCurrentFeedAnimalTypes());
}
