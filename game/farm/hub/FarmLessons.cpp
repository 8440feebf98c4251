#include "engine/core/Text.h"
#include "game/farm/eggs/SellMachine.h"
#include "game/farm/hub/FarmManager.h"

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
	else if (kind == "Outline")
		found = GetFirstItemWithComponent("SellMachine", FarmContainerType::SellMachine);
	if (!found)
		return;
	target = found;
	if (kind == "Outline")
		IfThere(found->Find<SellMachine>())->EnableOutlineOfSellBtn();
}
