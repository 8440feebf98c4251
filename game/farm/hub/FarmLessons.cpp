#include "engine/core/Text.h"
#include "game/catalogue/ItemKey.h"
#include "game/farm/eggs/SellMachine.h"
#include "game/farm/hub/FarmManager.h"
#include "game/farm/market/CustomerRack.h"

// "MarketRack" stands in the hall, "FilledMarketRack" has something for sale.
static Ref<SceneObject> FindMarketRack(const FarmManager& farm, bool isFilled) {
	for (const Ref<SceneObject>& object : farm.GetContainersOfType(FarmContainerType::CustomerRack))
		if (const Ref<CustomerRack> rack = object ? object->Find<CustomerRack>() : none; rack && (isFilled ? rack->placedItemsCount > 0 : rack->IsAtHome()))
			return object;
	return none;
}

void FarmManager::FindLessonItem(const std::string& kind, const std::vector<std::string>& ids, Ref<SceneObject>& target) {
	Ref<SceneObject> found;
	if (FarmContainerType type{}; kind == "SavingPropItem" && ids.size() >= 2 && ReadText(ids[1], type))
		found = GetFirstItemWithComponent(ids[0], type);
	else if (kind == "WaterItem")
		found = GetFirstWaterBottle();
	else if (kind == "FeedItem")
		found = GetFirstItemWithComponent("FeedBottle", FarmContainerType::Food);
	else if (kind == "CrateItem")
		found = GetFirstItemWithComponent("EggCrate", FarmContainerType::EggCrate);
	else if (kind == "CrateItemEgg")
		found = GetFirstEggCrateWithEggs();
	else if (kind == "MarketRack" || kind == "FilledMarketRack")
		found = FindMarketRack(*this, kind == "FilledMarketRack");
	else if (kind == "Outline")
		found = GetFirstItemWithComponent("SellMachine", FarmContainerType::SellMachine);
	if (!found)
		return;
	target = found;
	if (kind == "Outline")
		IfThere(found->Find<SellMachine>())->EnableOutlineOfSellBtn();
}

// Crates come by the pack, and are the farm's own from then on.
bool FarmManager::HasLessonItem(const ItemKey& item) const {
	return item == ItemKey{CategoryName::Packaging, 0, 0} && GetFirstContainerOfType(FarmContainerType::EggCrate);
}
