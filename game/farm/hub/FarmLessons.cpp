#include "engine/core/Class.h"
#include "engine/core/Text.h"
#include "game/business/customers/CounterQueue.h"
#include "game/catalogue/ItemKey.h"
#include "game/farm/checkout/FarmCounter.h"
#include "game/farm/checkout/FarmCounterManager.h"
#include "game/farm/eggs/EggCrate.h"
#include "game/farm/eggs/SellMachine.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/CustomerEggCrateRack.h"
#include "game/farm/tanks/FeedBottle.h"
#include "game/farm/tanks/WaterBottle.h"
#include "game/player/interaction/PlayerInteraction.h"

#include <algorithm>

template<class T, class Condition = bool (*)(const T&)>
static Ref<SceneObject> FindNearest(const FarmManager& farm, FarmContainerType type, Condition isMeant = [](const T&) { return true; }) {
	std::vector<Ref<SceneObject>> found;
	for (const Ref<SceneObject>& object : farm.GetContainersOfType(type))
		if (const Ref<T> thing = object ? object->Find<T>() : none; thing && isMeant(*thing))
			found.push_back(object);
	return NearestToPlayer(found);
}

// Returns whether the crate is for hens' eggs, and the player can take it. He can't take those in a sell machine or on a market rack.
static bool SuitsLessons(const EggCrate& crate) {
	const int place = crate.rackItemSaveData->itemLocationType;
	return crate.Accepts(AnimalType::Chicken) && place != int(ItemLocationType::InSellMachine) && place != int(ItemLocationType::InCustomerRack);
}

// Returns the queue in which a customer waits, or else that of the first counter that the player has bought, where the next one goes.
static Ref<SceneObject> FindCustomerQueue() {
	const std::vector<Ref<FarmCounter>>& counters = FarmCounterManager::instance->countersData;
	auto found = std::ranges::find_if(counters, [](const Ref<FarmCounter>& counter) { return bool(counter->queue->First()); });
	if (found == counters.end())
		found = std::ranges::find_if(counters, [](const Ref<FarmCounter>& counter) { return counter->IsUnlocked(); });
	return found == counters.end() ? none : (*found)->queue->Object();
}

void FarmManager::FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) {
	Ref<SceneObject> found;
	if (FarmContainerType type{}; kind == "SavingPropItem" && ids.size() >= 2 && ReadText(ids[1], type))
		found = FindNearest<ItemPickandPlace>(*this, type, [&](const ItemPickandPlace& thing) { return Class::Of(thing).DerivesFrom(ids[0]); });
	else if (kind == "WaterItem")
		found = FindNearest<WaterBottle>(*this, FarmContainerType::Food);
	else if (kind == "FeedItem")
		found = FindNearest<FeedBottle>(*this, FarmContainerType::Food);
	else if (kind == "CrateItem")
		found = FindNearest<EggCrate>(*this, FarmContainerType::EggCrate, SuitsLessons);
	else if (kind == "CrateItemEgg")
		found = FindNearest<EggCrate>(*this, FarmContainerType::EggCrate, [](const EggCrate& crate) { return SuitsLessons(crate) && !crate.IsEmpty(); });
	else if (kind == "CrateItemFull")
		found = FindNearest<EggCrate>(*this, FarmContainerType::EggCrate, [](const EggCrate& crate) { return SuitsLessons(crate) && crate.IsFull(); });
	else if (kind == "MarketRack")
		found = FindNearest<CustomerEggCrateRack>(*this, FarmContainerType::CustomerRack, [](const CustomerRack& rack) { return !rack.isObjectInteracting; });
	else if (kind == "FilledMarketRack")
		found = FindNearest<CustomerRack>(*this, FarmContainerType::CustomerRack, [](const CustomerRack& rack) { return rack.placedItemsCount > 0; });
	else if (kind == "CustomerQueue")
		found = FindCustomerQueue();
	else if (kind == "Outline")
		found = FindNearest<SellMachine>(*this, FarmContainerType::SellMachine, [](const SellMachine& machine) { return machine.IsOccupied(); });
	if (!found)
		return;
	target = found;
	if (kind == "Outline")
		IfThere(found->Find<SellMachine>())->EnableOutlineOfSellBtn();
}

// Returns true for egg crates if the player has unpacked some: they are no longer in the list of bought things.
bool FarmManager::HasLessonItem(const ItemKey& item) const {
	return item == ItemKey{CategoryName::Packaging, 0, 0} && FindNearest<EggCrate>(*this, FarmContainerType::EggCrate, SuitsLessons);
}
